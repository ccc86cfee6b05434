#pragma once

#include "app/scene/event_system_service.h"
#include "map/flow/enter_map_flow_command.h"
#include "map/flow/load_map_command.h"
#include "map/popups/popup_crafting_scene_controller.h"
#include "map/screen/map_ui_scene_controller.h"
#include "map/strip/level_list_button.h"
#include "map/strip/level_list_controller.h"
#include "shop/screen/login_bonus_tile.h"
#include "state/commands/cheats.h"
#include "tests/support/idle_tutorials.h"
#include "tests/support/small_tour.h"

namespace Vexo::Pimlo {

// Notes the triggers that come from the map and its shop, and starts no tutorial.
class TriggerBook final : public IdleTutorials {
 public:
  void TriggerTutorial(const BaseTutorialInData& inData) override {
    if (const auto* level = dynamic_cast<const LevelListButtonInData*>(&inData))
      triggers.push_back(OwnerOf(*level->target) + " " + std::to_string(level->globalLevelNumber));
    if (const auto* next = dynamic_cast<const NextDioramaTutorialInData*>(&inData))
      triggers.push_back(OwnerOf(*next->target));
    if (dynamic_cast<const EnterMapFlowTutorialInData*>(&inData)) triggers.push_back("arrived");
    if (dynamic_cast<const DailyLoginTutorialInData*>(&inData)) triggers.push_back("gift");
    if (const auto* recipe = dynamic_cast<const TinkerTableTutorialInData*>(&inData))
      recipes.push_back(*recipe);
  }

  std::vector<std::string> triggers;
  std::vector<TinkerTableTutorialInData> recipes;

 private:
  static std::string OwnerOf(const Object& button) {
    return button.FindAbove<LevelListButtonView>()->Owner().Name();
  }
};

// The small tour on real dioramas and levels: "a" is Zandrel, and "b" is Velmora. Zandrel's fountain needs no
// stars, and its bridge more than there are. All features are open.
class MapTest : public SmallTourTest {
 protected:
  static inline const std::string zandrel = "001_vnq_zandrel", velmora = "002_vnq_velmora";

  MapTest() {
    config.albums[1].maps[0].id = maps[1].id = zandrel;
    config.albums[2].maps[0].id = maps[2].id = velmora;
    config.unlocking = {};
    for (MapConfig& map : maps)
      for (MapLevelConfig& level : map.levels) level.levelId = level.IsGeneric() ? "l_0008" : "l_1002";
    maps[1].keySights = {{.id = zandrel + "_fountain"}, {.id = zandrel + "_bridge", .requiredStars = 99}};
  }

  // Starts the game in Zandrel with so many levels won, and the fountain unlocked. The map is not loaded yet.
  void StartInZandrel(int levelsWon) {
    const MapState town{
        .mapId = zandrel, .lastPlayedLevelNumber = 0, .unlockedKeySightIds = {zandrel + "_fountain"}};
    Start(R"({"Maps": [{"MapId": "000_vnq_tutorial"}, )" + WriteJson(town) + "]}",
          [](Headless& app) { app.hasNetwork = true; });
    Get<Container>().BindValue<ITutorialService>(tutorials);
    Create<ProgressCheats>()->DebugSetCurrentLevel(levelsWon);
  }
  void WinBothKeys() {
    for (std::size_t i : {0, 1}) Challenge(i).SetMedals(2);
  }

  // Returns when the cover has gone, with the task of the whole load.
  Task<> BeginArrival() {
    const Task<> load = Create<LoadMapCommandAsync>()->Init({.skipPopups = true}).Execute();
    game->RunUntil([&] { return !Get<TransitionScreenController>().IsClear(); });
    game->RunUntil([&] { return Get<TransitionScreenController>().IsClear(); });
    return load;
  }
  void Arrive() { game->Await(BeginArrival()); }

  MapUiSceneController& Ui() { return Get<MapUiSceneController>(); }
  bool IsGateOpen() { return Get<IEventSystemService>().IsEnabled(); }
  std::string Focused() { return Ui().LevelList().GetFocusedButton().View().Owner().Name(); }
  static Element ButtonOf(const std::string& name) { return name + "/Body/Button"; }
  bool LooksLocked(const std::string& name) { return game->player.Sees(name + "/Body/Button/Locked"); }

  TriggerBook tutorials;
};

}  // namespace Vexo::Pimlo
