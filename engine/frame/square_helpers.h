#pragma once

#include <vector>

#include "engine/entities/contexts.h"

// Questions about a square, what stands on it and what lies around it. Where a square may be null, the answer
// for none is no. The token of a square is the square object in its `Content`.
namespace Vexo::Dedoduva {

// How the square stands.

bool IsSquareEmpty(const DedoduvaEntity* square);
// Whether neither the square nor what stands on it is at work. Ignored components count as harmless; with any
// ignored, an empty square may pass too.
bool IsSquareNotBusy(const DedoduvaEntity* square, const Ecs::Mask& ignored = {});
bool IsSquareSwappable(const DedoduvaEntity* square);
bool IsSquareMatchable(const DedoduvaEntity* square, bool ignoreMatchBuffer);
bool TokenIsMovable(const DedoduvaEntity* token);
// A spawner always has something to give.
bool CanPullTokenFromSquare(const DedoduvaEntity* square);
bool SquareIsBlockedForDiagonals(const DedoduvaEntity* square);

// Where it lies.

// Diagonal neighbours are reached through the northern or southern one, and not at all past a hole there.
DedoduvaEntity* GetNeighbourSquare(const DedoduvaEntity* square, Direction direction);
Direction GetCardinalDirection(const DedoduvaEntity* square, const DedoduvaEntity* otherSquare);
bool IsNeighbourSquare(const DedoduvaEntity* square, const DedoduvaEntity* otherSquare);
// The order in which things are drawn: what stands further north, and then further east, lies above.
int GetSortingOrder(const DedoduvaEntity* entity);

// Changes. The lists and counters are written in place.

void AddInletToList(DedoduvaEntity* square, DedoduvaEntity* inlet, bool isSide);
void AddIntentsToLists(DedoduvaEntity* targetSquare, DedoduvaEntity* sourceSquare,
                       std::span<DedoduvaEntity* const> sideIntents);
void SquareDecreaseFallingMark(DedoduvaEntity* square);
// Tells both tokens to change places; they are moved by the rules of swapping. The target may be empty.
void SwapContent(DedoduvaEntity* originSquare, DedoduvaEntity* targetSquare, bool isForced);
// Kites prefer what still asks for boards.
void SetSmartBlasterTargetFromSquareGoal(DedoduvaEntity* squareOrToken, const DedoduvaContext& context);

// Matches. `Tokens` is a set in the order of arrival; where one may be given, it receives what was counted.

using Tokens = std::vector<DedoduvaEntity*>;
// A further condition for a neighbour to count.
using NeighbourTest = bool (*)(const DedoduvaEntity* neighbour);

// Collects the tokens of one colour that hang together with the cursor's. With `forceFirst` the cursor itself
// is neither asked nor collected.
void Backtrack(const DedoduvaEntity* cursor, FaceColor color, bool hasMatchBuffer, Tokens& candidates,
               bool forceFirst);

// The neighbour, if a token of that colour stands on it that can be matched.
DedoduvaEntity* SquareGetPotentialMatchNeighbour(const DedoduvaEntity* square, Direction direction,
                                                 FaceColor color, NeighbourTest test = nullptr);
// How many such tokens follow in a line. The square itself must hold something and isn't counted.
int GetPotentialMatchingLine(const DedoduvaEntity* square, Direction direction, FaceColor color,
                             NeighbourTest test = nullptr, Tokens* collection = nullptr);
int GetHorizontalPotentialMatching(const DedoduvaEntity* square, FaceColor color,
                                   NeighbourTest test = nullptr);
int GetVerticalPotentialMatching(const DedoduvaEntity* square, FaceColor color, NeighbourTest test = nullptr);
// 3 when the three other squares of a block of four hold such tokens, else 0.
int SquareHasPotentialBoxMatch(const DedoduvaEntity* square, FaceColor color, NeighbourTest test = nullptr,
                               Tokens* potentialTokens = nullptr);
// Whether a token of that colour would be part of a match here...
bool SquareHasPotentialMatch(const DedoduvaEntity* square, FaceColor color, NeighbourTest test = nullptr);
// ...or after one step from here.
bool SquareHasPotentialMatchInDirection(const DedoduvaEntity* square, Direction direction, FaceColor color);
// The colours that would not complete a match here.
std::vector<FaceColor> GetPotentialMatchFaceColors(const DedoduvaEntity* square);

}  // namespace Vexo::Dedoduva
