/*
 * Picks and runs the tutorials. Init opens the overlay scene and then registers the entries of the
 * table, without those that the saved game lists as played, unless they play always. A trigger
 * goes to the running tutorial, or else starts the first registered one that fits. Completion
 * leads to OnCompleted, and a stuck step or a lost target to AbortCurrentTutorial; both end the
 * listeners and clear currentTutorial, which makes room for the next.
 */
#include "tutorial/tutorial_service.h"

#include <algorithm>

#include "app/scene/scene_controller_service.h"
#include "app/text/loca_keys.h"
#include "platform/device/phone.h"
#include "state/player/game_state_info_service.h"
#include "tutorial/lessons/board_tutorials.h"
#include "tutorial/lessons/booster_tutorials.h"
#include "tutorial/lessons/map_tutorials.h"

namespace Vexo::Pimlo {

namespace {

struct UsedTutorial {
  std::string_view name;  // It is saved: a tutorial that is renamed comes again for every player.
  std::shared_ptr<Tutorial> tutorial;
  bool playsAlways = false;
};

// When several tutorials fit a trigger, the first in this table starts.
std::vector<UsedTutorial> UsedTutorials() {
  using namespace LocaKeys;
  using Dedoduva::BoosterType;
  using Features = Dedoduva::Core::LevelFeatures;
  using std::make_shared;
  constexpr bool always = true;
  const auto feature = [](DedoduvaFeatureTutorial::Feature flag, std::string_view text,
                          std::vector<std::string> images) {
    return make_shared<DedoduvaFeatureTutorial>(flag, text, std::move(images));
  };
  const auto booster = [](BoosterType type, int level, std::string_view text) {
    return make_shared<BoosterTutorial>(type, level, text);
  };
  // If one trigger fits both BoxesTutorial and IceTutorial, the boxes come first and the ice has
  // to wait for another trigger.
  return {
      {"StartGameTutorial", make_shared<StartGameTutorial>()},
      {"SmartBlasterTutorial", make_shared<SmartBlasterTutorial>()},
      {"FirstLevelTutorial", make_shared<FirstLevelTutorial>()},
      {"PowerUpTutorial", make_shared<PowerUpTutorial>(), always},
      {"BoxesTutorial", feature(&Features::hasBoxes, Tutorial_BoxFeature_Body1, {"Box", "Box", "Box"})},
      {"LifeRingTutorial", feature(&Features::hasLifeRing, Tutorial_Feature_GenericDonut_Body1,
                                   {"LifeRing", "DArrow", "DonutGoal"})},
      {"AnchorTutorial",
       feature(&Features::hasAnchor, Tutorial_Feature_GenericDonut_Body1, {"Anchor", "DArrow", "DonutGoal"})},
      {"IceTutorial",
       feature(&Features::hasIce, Tutorial_Feature_IceBody1, {"IceFull", "IceHalf", "IceAlmostGone"})},
      {"CanTutorial", feature(&Features::hasCan, Tutorial_CanFeature_Body1, {"Box", "RArrow", "Can"})},
      {"JewelTutorial",
       feature(&Features::hasJewel, Tutorial_Feature_Juwel_Body1, {"Oil", "RArrow", "Jewel"})},
      {"ChainsTutorial", feature(&Features::hasChains, Tutorial_Feature_ChainsBody1,
                                 {"ChainsFull", "ChainsHalf", "ChainsAlmostUnlocked"})},
      {"OilTutorial", feature(&Features::hasOil, Tutorial_Feature_OilBody1, {"Oil", "Oil", "Oil"})},
      {"BoardsSpreadTutorial",
       feature(&Features::hasBoardSpread, Tutorial_Feature_Boards_Body1, {"Board", "Board", "Board"})},
      {"NextDioramaButtonTutorial", make_shared<NextDioramaButtonTutorial>(), always},
      {"PlacementBoosterTutorial", booster(BoosterType::Placement, 5, Tutorial_PlacementBooster_Body1)},
      {"SmartBoosterTutorial", booster(BoosterType::Smart, 6, Tutorial_SmartBooster_Body1)},
      {"TurnsBoosterTutorial", booster(BoosterType::Turns, 7, Tutorial_TurnsBooster_Body1)},
      {"ColorBombTutorial", make_shared<ColorBombTutorial>()},
      {"TurnsPieceTutorial", feature(&Features::hasTurnsPiece, Tutorial_ExtraTurnsPiece,
                                     {"ExtraTurns", "ExtraTurns", "ExtraTurns"})},
      {"KeysightTutorial1", make_shared<KeysightTutorial1>()},
      {"KeysightTutorial2", make_shared<KeysightTutorial2>()},
      {"PreviewTinkerTableTutorial", make_shared<PreviewTinkerTableTutorial>()},
      {"TinkerTableTutorial", make_shared<TinkerTableTutorial>()},
      {"PreviewDailyLoginTutorial", make_shared<PreviewDailyLoginTutorial>()},
      {"DailyLoginTutorial", make_shared<DailyLoginTutorial>()},
  };
}

}  // namespace

Task<> TutorialService::Init() {
  // The list of tutorials stays empty until the scene is there, so an early trigger starts nothing
  // that would need tutorialScene.
  tutorialScene = co_await sceneControllerService->OpenAsync<TutorialSceneController>();
  tutorialScene->Init();
  if (!phone->facts.HasArgument(noTutorialsArgument)) ParseConfigs();
}

void TutorialService::ParseConfigs() {
  const std::vector<std::string> played = gameStateInfoService->GetPlayedTutorials();
  for (UsedTutorial& used : UsedTutorials()) {
    // With IceTutorial and PowerUpTutorial both in the saved list, the first is skipped and the
    // second is registered, since it plays always.
    if (!used.playsAlways && std::ranges::find(played, used.name) != played.end()) continue;
    used.tutorial->name = used.name;
    container->Fill(*used.tutorial);
    tutorials.push_back({std::move(used.tutorial), used.playsAlways});
  }
}

std::vector<std::string> TutorialService::Names() {
  std::vector<std::string> names;
  // This builds the whole table, tutorials included, just to read the names; nothing is
  // registered.
  for (const UsedTutorial& used : UsedTutorials()) names.emplace_back(used.name);
  return names;
}

std::string TutorialService::CurrentTutorialName() const {
  return currentTutorial ? currentTutorial->name : "";
}

void TutorialService::TriggerTutorial(const BaseTutorialInData& inData) {
  // While one runs, a trigger never starts another; Tutorial::Trigger drops it unless the step's
  // mode is CustomTrigger.
  if (currentTutorial) return currentTutorial->Trigger(inData);
  for (auto& [tutorial, playsAlways, wasActivated] : tutorials) {
    if (wasActivated && !playsAlways) continue;
    // The type must be compared first, because CanActivate casts the data to the tutorial's own
    // type without a check.
    if (tutorial->TriggerType() != typeid(inData) || !tutorial->CanActivate(inData)) continue;
    // The binding is a reference, so the mark stays in the list even if the run is aborted later.
    wasActivated = true;
    return ActivateTutorial(*tutorial, inData);
  }
}

void TutorialService::ActivateTutorial(Tutorial& tutorial, const BaseTutorialInData& inData) {
  tutorialStarted.Raise();
  currentTutorial = &tutorial;
  tutorial.onCompleted.Add(listeners, [this] { OnCompleted(); });
  tutorial.onStuck.Add(listeners, [this] { AbortCurrentTutorial(); });
  tutorialScene->targetLost.Add(listeners, [this] { AbortCurrentTutorial(); });
  // The captured reference stays valid because the list holds a shared pointer to the tutorial.
  tutorialScene->clicked.Add(listeners, [&tutorial] { tutorial.OnTutorialSceneClick(); });
  // Begin builds the first step at once, so the listeners and currentTutorial must be set before
  // it.
  tutorial.Begin(inData, *tutorialScene);
}

void TutorialService::OnCompleted() {
  // The event is raised while currentTutorial is still set, so its receivers can ask for the name.
  tutorialEnded.Raise();
  gameStateInfoService->AddToPlayedTutorials(currentTutorial->name);
  listeners.End();
  currentTutorial = nullptr;
}

void TutorialService::AbortCurrentTutorial() {
  if (!currentTutorial) return;
  tutorialEnded.Raise();
  // The listeners end before Abort, so that nothing the tutorial or the scene raises during it
  // leads back here. Unlike in OnCompleted, the name is not added to the played ones.
  listeners.End();
  currentTutorial->Abort();
  currentTutorial = nullptr;
}

void TutorialService::SetHiddenCurrentTutorial(bool hidden) {
  // Without a current tutorial the wish is not kept: Begin starts the next one shown.
  if (currentTutorial) currentTutorial->SetHidden(hidden);
}

void TutorialService::ExecuteDedoduvaTick() {
  if (currentTutorial) currentTutorial->DedoduvaTick();
}

const BaseTutorialOutData* TutorialService::CurrentOutData() const {
  return currentTutorial ? currentTutorial->QueryTutorialOutData() : nullptr;
}

}  // namespace Vexo::Pimlo
