#pragma once

#include <memory>
#include <vector>

#include "platform/canvas/text.h"
#include "state/seams/tutorial_service.h"
#include "ui/helpers/libraries.h"
#include "ui/popups/popup_scene_controller.h"

namespace Vexo::Pimlo {

// PopupPlayDedoduvaSceneController is the popup from which a level is started or tried again.

class AppInfo;
class BaseLevel;
class BoosterInventorySlot;
class IConfigService;
class IGameStateService;
class ILevelHost;
class InfoButtonView;
class INavigator;
class LevelTypeView;
class LocalizationService;
class MileStoneProgressBar;
class ResourcesStateService;
class RestedBonusStateService;
class RestedPanelController;
class RestedPanelView;
class SceneControllerService;
class StarsProgress;
class UnlockingService;
struct DedoduvaSession;

class PopupPlayDedoduvaSceneRoot final : public PopupSceneRoot {
 public:
  void Fields(FieldVisitor& f) override;
  // Shows the level's stars or medals, and its crown.
  void ShowProgress(const BaseLevel& level) const;

  Handle<LevelTypeView> levelTypeView;
  Handle<Text> levelTitle, levelId;
  Handle<InfoButtonView> starInfoButtonView;
  OrderedMap<Dedoduva::BoosterType, Handle<BoosterInventorySlot>> boosters;
  Asset<BoosterTypeLibrary> boosterTypeLibrary;
  Handle<RestedPanelView> restedPanelView;
  Handle<ClickButton> confirmButton, cheatWinButton;

 private:
  Handle<StarsProgress> starsProgress;
  Handle<MileStoneProgressBar> challengeProgress;
  Handle<Object> crownWinDisplayImage;
};

// Shows a level before it is played, and lets the player pick boosters for it. A start takes these and one
// stamina from the player, and puts the boosters into the session.
class PopupPlayDedoduvaSceneController final : public PopupSceneController<PopupPlayDedoduvaSceneRoot> {
 public:
  void Inject(Injector& i) override;

  // Ends as soon as the player has decided. With `Confirmed` the start is paid for, and the popup stays until
  // the level takes its place. With `Cancelled` the popup is closing. `Other` also closes it, and means that
  // a developer wants to win. `lostPuzzle` is the attempt below a retry, and null on the map.
  Task<PopupResult> OfferLevel(std::shared_ptr<DedoduvaSession> newSession, const ILevelHost* lostPuzzle);
  void UpdateRestedView();
  void ShowBoosterAmounts();

  Event<Dedoduva::BoosterType, bool> onSwitchBooster;  // The flag tells whether it is picked now.

 private:
  using BoosterType = Dedoduva::BoosterType;

  void Fill();
  void FillBoosterSlots();
  Task<PopupResult> AwaitDecision();
  void TriggerTutorial();

  void AddListeners() override;
  void OnBoosterClicked(BoosterType type);
  Task<> OfferBooster(BoosterType type);
  Task<> Confirm();
  void PayForStart();

  Container* container = nullptr;
  AppInfo* appInfo = nullptr;
  IConfigService* configService = nullptr;
  IGameStateService* gameStateService = nullptr;
  INavigator* navigator = nullptr;
  ITutorialService* tutorialService = nullptr;
  LocalizationService* localizationService = nullptr;
  ResourcesStateService* resourcesStateService = nullptr;
  RestedBonusStateService* restedBonusStateService = nullptr;
  SceneControllerService* sceneControllerService = nullptr;
  UnlockingService* unlockingService = nullptr;

  std::shared_ptr<DedoduvaSession> session;
  const ILevelHost* puzzle = nullptr;
  std::shared_ptr<RestedPanelController> rbsController;
  std::vector<BoosterType> activeBoosters;   // in the order in which they were picked
  std::vector<BoosterType> sandboxBoosters;  // A tutorial gives these for free.
};

// The play popup sends this to the tutorials once it is open. A tutorial that starts now can give boosters
// for free.
struct LevelPopupInData final : BaseTutorialInData {
  int levelNumber = 0;  // the global one
  Handle<Object> playButton, placementButton, planesButton, turnsButton;
};

}  // namespace Vexo::Pimlo
