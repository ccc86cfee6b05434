#include "state/document/game_state.h"

#include "app/config/config_service.h"
#include "app/core/amounts.h"
#include "platform/record/fields.h"

namespace Vexo::Pimlo {

int GameState::GetCoins() const { return GetAmount(resources.currencies, CurrencyType::Coins); }

int GameState::GetGlobalStarCount() const {
  std::size_t stars = 0;
  for (const MapState& map : maps)
    for (const MapLevelState& level : map.generic) stars += level.unlockedStars.size();
  return static_cast<int>(stars);
}

std::string_view GameState::GetCurrentMapId() const {
  if (maps.IsEmpty() || maps.Last().mapId.empty()) return "000_vnq_tutorial";
  return maps.Last().mapId;
}

int GameState::GetCurrentLocalLevelNumber() const {
  return maps.IsEmpty() ? 0 : maps.Last().lastPlayedLevelNumber;
}

int GameState::ReachedGlobalLevelNumber(IConfigService& configService) const {
  // A document that was saved with a newer configuration may name a location that this one lacks.
  const MapConfig* map = configService.TryGetMapConfig(GetCurrentMapId());
  return (map ? map->firstGlobalLevelNumber : 1) + GetCurrentLocalLevelNumber();
}

void GameState::Fields(FieldVisitor& f) {
  f("DailyPursuits", dailyPursuits);
  f("Info", info);
  f("Maps", maps);
  f("Resources", resources);
  f("RewardedAds", rewardedAds);
  f("Crafting", crafting);
  f("Shop", shop);
  f("LoginBonus", loginBonus);
  f("Tutorial", tutorial);
  f("CompatibleGameVersionConfig", compatibleGameVersionConfig);
  f("RestedBonusState", restedBonusState);
  f("FirstTouchTimestamp", firstTouchTimestamp, DropBad());
  f("IsMigratedToStackedStarSystem", isMigratedToStackedStarSystem);
  f("IsMigratedToNewCrownSystem", isMigratedToNewCrownSystem);
}

}  // namespace Vexo::Pimlo
