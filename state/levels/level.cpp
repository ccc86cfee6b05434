/*
 * Reads and changes the player's progress on a level through a pointer to its saved state. Reading
 * copes with a level that has no state and reports no stars or medals, while changes go through
 * State(), which throws. Normal levels collect separate stars, and challenges raise a medal count
 * that also picks the next board.
 */
#include "state/levels/level.h"

#include <fmt/format.h>

#include <algorithm>

#include "app/config/currency.h"
#include "app/core/list_helpers.h"
#include "platform/base/error.h"
#include "platform/base/text.h"

namespace Vexo::Pimlo {

MapLevel* BaseLevel::AsMapLevel() { return dynamic_cast<MapLevel*>(this); }

const MapLevel* BaseLevel::AsMapLevel() const { return dynamic_cast<const MapLevel*>(this); }

ChallengeLevel* BaseLevel::AsChallengeLevel() { return dynamic_cast<ChallengeLevel*>(this); }

const ChallengeLevel* BaseLevel::AsChallengeLevel() const {
  return dynamic_cast<const ChallengeLevel*>(this);
}

MapLevelState& BaseLevel::State() const {
  if (!state) throw Error("The player has not reached the level " + config.levelId);
  return *state;
}

const std::vector<StarType>& MapLevel::UnlockedStars() const {
  // A reference is returned, so the empty list must outlive the call.
  static const std::vector<StarType> none;
  return state ? state->unlockedStars : none;
}

bool MapLevel::IsStarUnlocked(StarType star) const { return std::ranges::count(UnlockedStars(), star) > 0; }

bool MapLevel::TryUnlockStar(StarType star) { return TryAddSingle(State().unlockedStars, star); }

int MapLevel::UnlockStarsIfPossible(bool turnsCondition, bool blastersCondition) {
  // Stars that the level already has are not added again, so the difference counts the new ones:
  // with PuzzleSolved before, a win that also meets the turns condition returns 1.
  const int before = CurrentStarCount();
  TryUnlockStar(StarType::PuzzleSolved);
  if (turnsCondition) TryUnlockStar(StarType::Turns);
  if (blastersCondition) TryUnlockStar(StarType::Blasters);
  return CurrentStarCount() - before;
}

std::string ChallengeLevel::LevelId() const {
  // The index counts from 0, so a challenge with 2 medals plays the board whose id ends in "_2".
  return fmt::format("{}_{}", config.levelId, GetMedalLevelIndex());
}

// A saved game that names no medals reads as five, which is more than a small challenge has.
int ChallengeLevel::Medals() const { return state ? std::clamp(state->medals, 0, MaxMedals()) : 0; }

// With all 5 medals this gives 4, the last board.
int ChallengeLevel::GetMedalLevelIndex() const { return std::min(Medals(), MaxMedals() - 1); }

void ChallengeLevel::SetMedals(int amount, bool forceOverride) {
  // The present count is the lower limit. With 3 of 5 medals, an amount of 2 leaves 3 unless it is
  // forced, and 9 gives 5.
  State().medals = std::clamp(amount, forceOverride ? 0 : Medals(), MaxMedals());
}

bool ChallengeLevel::IsKeyReward(int medalNumber) const {
  const RewardConfig* reward = config.TryGetForcedBadgeReward(medalNumber);
  // The subtype is read as a currency only after the type has been found to be Currency.
  return reward && reward->type == RewardType::Currency &&
         ValueOf<CurrencyType>(reward->subType) == CurrencyType::Keys;
}

int ChallengeLevel::GetKeyNumber() const {
  for (int medal = 1; medal <= LevelConstants::maxMedals; medal++)
    if (IsKeyReward(medal)) return medal;
  return 0;
}

}  // namespace Vexo::Pimlo
