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

// Matches.

using Tokens = std::vector<DedoduvaEntity*>;

// Collects the tokens of one colour that hang together with the cursor's, each once. With `forceFirst` the
// cursor itself is neither asked nor collected.
void Backtrack(const DedoduvaEntity* cursor, FaceColor color, bool hasMatchBuffer, Tokens& candidates,
               bool forceFirst);

// The neighbour, if a token of that colour stands on it that can be matched.
DedoduvaEntity* SquareGetPotentialMatchNeighbour(const DedoduvaEntity* square, Direction direction,
                                                 FaceColor color);
// How many such tokens follow in a line. The square itself must hold something and isn't counted.
int GetPotentialMatchingLine(const DedoduvaEntity* square, Direction direction, FaceColor color);
// Whether the three other squares of a block of four hold such tokens.
bool SquareHasPotentialBoxMatch(const DedoduvaEntity* square, FaceColor color);

}  // namespace Vexo::Dedoduva
