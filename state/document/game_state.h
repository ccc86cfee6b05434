#pragma once

#include <string>
#include <string_view>

#include "app/config/game_version_config.h"
#include "state/document/crafting_state.h"
#include "state/document/game_state_info.h"
#include "state/document/map_state.h"
#include "state/document/pursuit_game_state.h"
#include "state/document/resources_state.h"
#include "state/document/rewarded_ads_state.h"
#include "state/document/shop_state.h"

namespace Vexo::Pimlo {

class IConfigService;

// The saved game: all of one player's progress, stored as one JSON document.
//
// At the start each record is handed to the service that owns it, which keeps a reference and changes the
// record in transactions. So records are never replaced, and another document takes this one's place only
// with a restart.
struct GameState {
  StableList<PursuitGameState> dailyPursuits;  // one for each slot
  GameStateInfo info;
  StableList<MapState> maps;  // in the order in which they were unlocked
  ResourcesState resources;
  RewardedAdsState rewardedAds;
  CraftingState crafting;
  ShopState shop;
  LoginBonusState loginBonus;
  TutorialState tutorial;
  GameVersionConfig compatibleGameVersionConfig;  // the oldest application that may load this save
  RestedBonusState restedBonusState;
  DateTime firstTouchTimestamp;
  bool isMigratedToStackedStarSystem = false;
  bool isMigratedToNewCrownSystem = false;

  // These functions are for a document that no service works on, such as the copy in the cloud.
  int GetCoins() const;
  int GetGlobalStarCount() const;
  // These return the latest location, and the furthest level reached in it, counted from 0.
  std::string_view GetCurrentMapId() const;
  int GetCurrentLocalLevelNumber() const;
  // Returns the global number of that level. Unlike MapStateService's number it never goes past a location's
  // last level.
  int ReachedGlobalLevelNumber(IConfigService& configService) const;

  void Fields(FieldVisitor& f);
};

}  // namespace Vexo::Pimlo
