#pragma once

#include <string_view>

#include "engine/entities/game_terms.h"
#include "platform/inject/injector.h"

namespace Vexo::Pimlo {

class IConfigService;
class MapStateService;

// Tells which features the player has come far enough for. The configuration names the level of each; a
// feature that it leaves out is open from the start. In the introduction all are locked, unless the caller
// says that the introduction's levels count.
class UnlockingService {
 public:
  void Inject(Injector& i) { i(configService, mapStateService); }

  bool IsFeatureUnlocked(std::string_view featureKey, bool includeIntroMap = false) const;
  // Tells the same for a player who has reached the given level.
  bool IsFeatureUnlockedAt(std::string_view featureKey, int globalLevelNumber,
                           bool includeIntroMap = false) const;
  // `None` is never unlocked.
  bool IsPowerUpUnlocked(Dedoduva::PowerUpType type) const;
  bool IsBoosterUnlocked(Dedoduva::BoosterType type) const;

 private:
  IConfigService* configService = nullptr;
  MapStateService* mapStateService = nullptr;
};

// The features, as the configuration names them.
namespace FeatureConst {
inline constexpr std::string_view HUD = "CharacterProgression";
inline constexpr std::string_view NavigationButtonsId = "NavigationButtons";
inline constexpr std::string_view Crafting = "Crafting";
inline constexpr std::string_view Shop = "Shop";
inline constexpr std::string_view PowerUpHammer = "PowerUpHammer";
inline constexpr std::string_view PowerUpHand = "PowerUpHand";
inline constexpr std::string_view PowerUpShuffle = "PowerUpShuffle";
inline constexpr std::string_view Placement = "PlacementBooster";
inline constexpr std::string_view Smart = "SmartBooster";
inline constexpr std::string_view Turns = "TurnsBooster";
inline constexpr std::string_view MapOverview = "MapOverview";
inline constexpr std::string_view Pursuits = "Pursuits";
inline constexpr std::string_view SequenceAd = "SequenceAd";
inline constexpr std::string_view LeaveShopAd = "LeaveShopAd";
}  // namespace FeatureConst

// These return the feature that unlocks a booster or a power-up. `None` is an error.
std::string_view FeatureKeyOf(Dedoduva::BoosterType type);
std::string_view FeatureKeyOf(Dedoduva::PowerUpType type);

}  // namespace Vexo::Pimlo
