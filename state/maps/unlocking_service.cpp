/*
 * Decides whether a feature is open by comparing a level number with the one configured for its
 * key. Boosters and power-ups are first translated into such keys, then take the same path.
 */
#include "state/maps/unlocking_service.h"

#include "app/config/config_service.h"
#include "state/maps/map_state_service.h"

namespace Vexo::Pimlo {

using Dedoduva::BoosterType;
using Dedoduva::PowerUpType;

bool UnlockingService::IsFeatureUnlocked(std::string_view featureKey, bool includeIntroMap) const {
  return IsFeatureUnlockedAt(featureKey, mapStateService->LatestGlobalLevelNumber(), includeIntroMap);
}

bool UnlockingService::IsFeatureUnlockedAt(std::string_view featureKey, int globalLevelNumber,
                                           bool includeIntroMap) const {
  // This looks at the location being shown, while `IsFeatureUnlocked` passes the latest location's
  // number. Visiting the introduction therefore closes features even for an advanced player.
  if (!includeIntroMap && mapStateService->CurrentMapConfig().isIntro) return false;
  const int* level = configService->GetConfig().unlocking.feature.Find(std::string(featureKey));
  // A feature without an entry is open from the start. An entry of 12 opens it at 12, not at 11.
  return !level || globalLevelNumber >= *level;
}

bool UnlockingService::IsPowerUpUnlocked(PowerUpType type) const {
  // `None` must be ruled out first, because `FeatureKeyOf` throws for it.
  return type != PowerUpType::None && IsFeatureUnlocked(FeatureKeyOf(type));
}

bool UnlockingService::IsBoosterUnlocked(BoosterType type) const {
  return type != BoosterType::None && IsFeatureUnlocked(FeatureKeyOf(type));
}

// A new type needs its own line here, or asking about it throws.
std::string_view FeatureKeyOf(BoosterType type) {
  if (type == BoosterType::Placement) return FeatureConst::Placement;
  if (type == BoosterType::Smart) return FeatureConst::Smart;
  if (type == BoosterType::Turns) return FeatureConst::Turns;
  throw OutOfRange("type");
}

std::string_view FeatureKeyOf(PowerUpType type) {
  if (type == PowerUpType::Glove) return FeatureConst::PowerUpHand;
  if (type == PowerUpType::Hammer) return FeatureConst::PowerUpHammer;
  if (type == PowerUpType::Shuffle) return FeatureConst::PowerUpShuffle;
  throw OutOfRange("type");
}

}  // namespace Vexo::Pimlo
