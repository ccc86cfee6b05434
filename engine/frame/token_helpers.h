#pragma once

#include <string_view>

#include "engine/entities/contexts.h"
#include "engine/frame/square_helpers.h"

// Rules about one token that stands on a square. None of them leaves anything to chance.
namespace Vexo::Dedoduva {

// Its place.

// Moves the token to a square at once. The square that it leaves is the caller's.
void SetLocation(DedoduvaEntity* token, DedoduvaEntity* square);
// Squares on the way of a falling token are marked, so that nothing slides into its way. This is over.
void UnmarkFallingPath(DedoduvaEntity* token);
bool IsAnimating(const DedoduvaEntity* token);
// Sends the token to matching, after a moment in which others may arrive.
void AddCheckAndBuffer(DedoduvaEntity* token, const DedoduvaContext& context);

// Matches.

// How many tokens of its colour continue its row or its column; it isn't counted itself.
int GetHorizontalMatchingTokens(const DedoduvaEntity* token);
int GetVerticalMatchingTokens(const DedoduvaEntity* token);
bool TokenHasMatch(const DedoduvaEntity* token);

// Blasters.

std::string_view GetBlasterAssetName(BlasterType type);
// The group of blasters that fire without a match.
inline constexpr int noGroupId = -1;
// Fires a blaster of that type; nothing happens for types that aren't fired on their own.
void AddGroup(DedoduvaEntity* token, BlasterType type);
// Colour blasters are fired only by a swap, and none goes off under planks.
bool IsFiredByDoubleTap(const DedoduvaEntity* token);
bool ColorBlasterIsTriggeredBySwapPartner(const DedoduvaEntity* token);

// Damage. A token takes one hit at a time, and only of kinds that hurt it.

// Whether the token took it. A falling token without obstacle layers feels it when it comes to rest.
bool TryApplyDamage(DedoduvaEntity* token, DamageType type, DestructionType destruction);
void TokenApplyMatchDamage(DedoduvaEntity* token);
void TokenApplyDamageToNeighbours(const DedoduvaEntity* token, DamageType type);
void TokenApplyDamageToNeighbour(const DedoduvaEntity* token, DamageType type, Direction direction);
void ReceiveBlasterDamage(DedoduvaEntity* token, DestructionType destruction, bool spreadsBoards);
// An earlier end stays as it is.
void AddResolvedIfHasNone(DedoduvaEntity* token, DestructionType destruction);

bool TokenShouldSpreadBoards(const DedoduvaEntity* token);
// Whether the next hit frees the square of an obstacle without a token in it.
bool TokenIsLastLayerOnEmpty(const DedoduvaEntity* token);

// Goals. `goal` is an entity with a `GoalDefinition`.

// Whether the goal takes all that the token counts for...
bool MatchesGoal(const DedoduvaEntity* token, const DedoduvaEntity* goal);
// ...or any of it.
bool MatchesAnyGoal(const DedoduvaEntity* token, const DedoduvaEntity* goal);
bool IsGoalComplete(const DedoduvaEntity* goal);
// Kites prefer what an open goal asks for. `recalculateFromBaseGoal` also looks under the obstacle layers.
void ApplySmartBlasterPreferredGoals(DedoduvaEntity* token, const DedoduvaContext& context,
                                     bool recalculateFromBaseGoal);
// Seconds that a collected token flies to the counters; 0 without a screen to fly to. A square under a flying
// token stays busy, so that the time must not depend on the screen: a replay would go another way.
float GetMoveToGoalDuration(const IDedoduvaUI* ui);

}  // namespace Vexo::Dedoduva
