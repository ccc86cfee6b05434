/*
 * Offers a level before it starts, lets the player pick boosters and takes the payment.
 * `OfferLevel` resets the picks from the session, fills and shows the popup, and returns the task
 * of `AwaitDecision`, which waits until `result` is set. A tap on a slot toggles a pick or opens
 * the popup that sells the booster. `Confirm` pays, writes the chosen boosters into the session
 * and sets `result` last. Until then the picks live in `activeBoosters`, while `sandboxBoosters`
 * lists those that a tutorial gives for free.
 */
#include "puzzle/popups/play_popup.h"

#include "app/config/app_info.h"
#include "app/config/config_service.h"
#include "app/error/crash_reporting.h"
#include "app/scene/scene_controller_service.h"
#include "app/text/localization_service.h"
#include "app/text/localized.h"
#include "engine/frame/lists.h"
#include "platform/async/run.h"
#include "puzzle/popups/buy_item_popup.h"
#include "puzzle/popups/info_popup.h"
#include "puzzle/popups/rested_panel.h"
#include "puzzle/screen/item_slots.h"
#include "puzzle/screen/level_type_view.h"
#include "puzzle/screen/star_meter.h"
#include "state/levels/dedoduva_session.h"
#include "state/maps/rested_bonus_state_service.h"
#include "state/maps/unlocking_service.h"
#include "state/player/resources_state_service.h"
#include "state/saving/game_state_service.h"
#include "state/seams/navigator.h"
#include "ui/widgets/click_button.h"
#include "ui/widgets/milestone_progress_bar.h"

namespace Vexo::Pimlo {

using Dedoduva::BoosterType;
using Dedoduva::Includes;

void PopupPlayDedoduvaSceneRoot::Fields(FieldVisitor& f) {
  PopupSceneRoot::Fields(f);
  f.Each(NAMED(levelTypeView, levelTitle, levelId, starsProgress, challengeProgress, crownWinDisplayImage,
               starInfoButtonView, boosters, boosterTypeLibrary, restedPanelView, confirmButton,
               cheatWinButton));
}

void PopupPlayDedoduvaSceneRoot::ShowProgress(const BaseLevel& level) const {
  // The level has to be a challenge or a map level: whatever isn't a challenge has its stars read
  // below.
  const MapLevel* mapLevel = level.AsMapLevel();
  const ChallengeLevel* challenge = level.AsChallengeLevel();
  starsProgress->Owner().SetActive(mapLevel != nullptr);
  starInfoButtonView->Owner().SetActive(mapLevel != nullptr);
  challengeProgress->Owner().SetActive(challenge != nullptr);
  crownWinDisplayImage->SetActive(level.IsCrownUnlocked());
  if (challenge)
    challengeProgress->Init(challenge->MaxMedals(), challenge->Medals(), challenge->GetKeyNumber());
  else
    starsProgress->Init(mapLevel->IsStarUnlocked(StarType::PuzzleSolved),
                        mapLevel->IsStarUnlocked(StarType::Turns),
                        mapLevel->IsStarUnlocked(StarType::Blasters));
}

void PopupPlayDedoduvaSceneController::Inject(Injector& i) {
  InjectPopup(i);
  i(container, appInfo, configService, gameStateService, navigator, tutorialService, localizationService,
    resourcesStateService, restedBonusStateService, sceneControllerService, unlockingService);
}

// Showing the level.

Task<PopupResult> PopupPlayDedoduvaSceneController::OfferLevel(std::shared_ptr<DedoduvaSession> newSession,
                                                               const ILevelHost* lostPuzzle) {
  Dispose();  // An offer that still stands is for a session that has been replaced.
  session = std::move(newSession);
  puzzle = lostPuzzle;
  // Gifts aren't carried over: `TriggerTutorial` fills this list again once the popup is open.
  sandboxBoosters.clear();
  activeBoosters.clear();
  // Boosters that the session already holds start out as picked.
  for (const auto& booster : session->activeBoosters) activeBoosters.push_back(booster->Type());
  Fill();
  Show();
  return showing.Own(AwaitDecision());
}

void PopupPlayDedoduvaSceneController::Fill() {
  SetSceneRootActive(true);
  LocalizeTexts(sceneRoot->Owner(), *localizationService);
  const PopupPlayDedoduvaSceneRoot& root = *sceneRoot;
  const BaseLevel& level = *session->level;
  root.levelTypeView->Show(level.LevelType(), *localizationService);
  root.levelTitle->SetText(level.title);
  root.ShowProgress(level);
  FillBoosterSlots();
  rbsController = container->Create<RestedPanelController>();
  rbsController->Init(*root.restedPanelView);

  AddAnimatedElement(*root.closeButton);
  AddAnimatedElement(*root.confirmButton);

  root.levelId->SetText(session->levelId);
  root.levelId->Owner().SetActive(appInfo->IsDebugMode());
  root.cheatWinButton->Owner().SetActive(appInfo->IsDebugMode());
}

void PopupPlayDedoduvaSceneController::FillBoosterSlots() {
  for (const auto& [type, slot] : sceneRoot->boosters) {
    slot->SetIcon(sceneRoot->boosterTypeLibrary->GetValue(type));
    slot->SetUnlock(unlockingService->IsBoosterUnlocked(type));
    slot->Select(Includes(activeBoosters, type));
    slot->Highlight(false);
    slot->recommended->SetActive(slot->IsUnlocked() && type == session->level->config.recommendedBooster);
  }
  ShowBoosterAmounts();
}

void PopupPlayDedoduvaSceneController::ShowBoosterAmounts() {
  for (const auto& [type, slot] : sceneRoot->boosters)
    slot->SetAmount(resourcesStateService->GetAmount(type));
}

void PopupPlayDedoduvaSceneController::UpdateRestedView() { rbsController->Update(); }

Task<PopupResult> PopupPlayDedoduvaSceneController::AwaitDecision() {
  // When `ShowAnimation` returns false, the tutorial is left out, but the task still waits for a
  // result.
  const bool isOpen = co_await ShowAnimation();
  if (isOpen) TriggerTutorial();
  co_await Until([this] { return result != PopupResult::Undefined; });
  co_return result;
}

void PopupPlayDedoduvaSceneController::TriggerTutorial() {
  const auto& slots = sceneRoot->boosters;
  // The scene has to have a slot for each of the three types below.
  const auto buttonOf = [&](BoosterType type) { return &(*slots.Find(type))->button->Owner(); };
  LevelPopupInData inData;
  inData.levelNumber = session->level->globalLevelNumber;
  inData.playButton = &sceneRoot->confirmButton->Owner();
  inData.placementButton = buttonOf(BoosterType::Placement);
  inData.planesButton = buttonOf(BoosterType::Smart);
  inData.turnsButton = buttonOf(BoosterType::Turns);
  tutorialService->TriggerTutorial(inData);

  // Asked after the trigger, which may have just started the tutorial that brings the gift.
  const auto* gift = tutorialService->QueryCurrentTutorialOutData<SandBoxBoosterData>();
  if (!gift) return;
  sandboxBoosters = gift->sandboxBoosters;
  for (const BoosterType type : sandboxBoosters) {
    // A gift without a slot is logged and passed over, so a mistake in the tutorial's data doesn't
    // stop the popup.
    if (const Handle<BoosterInventorySlot>* slot = slots.Find(type))
      (*slot)->SetSandbox();
    else
      CrashlyticsHelper::LogToCrashlytics("Sandbox defined for non set booster view: " + NameOf(type));
  }
}

// The player's choices.

void PopupPlayDedoduvaSceneController::AddListeners() {
  PopupSceneController::AddListeners();
  const PopupPlayDedoduvaSceneRoot& root = *sceneRoot;
  root.confirmButton->clicked.Add(listeners, [this] { showing.Run(Confirm()); });
  root.cheatWinButton->clicked.Add(listeners, [this] { Answer(PopupResult::Other); });
  root.starInfoButtonView->AddListeners(listeners);
  for (const auto& [type, slot] : root.boosters)
    slot->button->clicked.Add(listeners, [this, booster = type] { OnBoosterClicked(booster); });

  restedBonusStateService->staminaRefilled.Add(listeners, [this] { UpdateRestedView(); });
  rbsController->AddListeners();
  // The rested panel has listeners of its own, which must go with the popup's.
  listeners.OnEnd([this] { rbsController->RemoveListeners(); });
}

void PopupPlayDedoduvaSceneController::OnBoosterClicked(BoosterType type) {
  BoosterInventorySlot& slot = **sceneRoot->boosters.Find(type);
  if (!slot.IsUnlocked()) return;
  // A gift can be picked with none in stock. For another booster an amount of 0 opens the purchase
  // popup instead of picking it.
  if (!Includes(sandboxBoosters, type) && resourcesStateService->GetAmount(type) == 0)
    return showing.Run(OfferBooster(type));

  // The erase also tells whether the type was picked: a tap on a picked booster removes it and
  // counts 1, and the next tap counts 0 and adds it, so a tap doesn't add a type twice.
  const bool wasPicked = std::erase(activeBoosters, type) > 0;
  if (!wasPicked) activeBoosters.push_back(type);
  slot.Select(!wasPicked);
  onSwitchBooster.Raise(type, !wasPicked);
}

Task<> PopupPlayDedoduvaSceneController::OfferBooster(BoosterType type) {
  auto* popup = co_await sceneControllerService->LoadAsync<PopupBuyItemSceneController>();
  if (popup) co_await popup->Offer(type, puzzle);
  // Read again whether or not something was bought. A bought booster isn't picked by itself, so it
  // takes another tap.
  ShowBoosterAmounts();
}

Task<> PopupPlayDedoduvaSceneController::Confirm() {
  const bool isEnergyTest = restedBonusStateService->IsEnergyTest();
  const int stamina = restedBonusStateService->GetAmount();
  // This return comes before `RemoveListeners`, so the popup still answers when the stamina popup
  // has closed.
  if (isEnergyTest && stamina == 0) co_return co_await navigator->OpenStaminaPopup();

  RemoveListeners();
  if (stamina > 0 && !isEnergyTest && !restedBonusStateService->IsUnlimited()) {
    // The bar runs down before the payment, so it is given the amount to come: 3 falls to 2.
    co_await rbsController->PlayStaminaBarAnimation(stamina - 1);
    // Read before the payment: a 1 here is the last stamina, which `PayForStart` is about to take.
    // Afterwards the amount would be 0.
    session->wasRested = restedBonusStateService->GetAmount() == 1;
  }
  PayForStart();
  UpdateRestedView();
  // Set last, since it ends `AwaitDecision`: by now the payment is made and the session has its
  // boosters.
  result = PopupResult::Confirmed;
}

// Only a player who has stamina left after paying is rested. A replay brings its own boosters.
void PopupPlayDedoduvaSceneController::PayForStart() {
  const bool isEnergyTest = restedBonusStateService->IsEnergyTest();
  gameStateService->ExecuteTransaction([&] {
    // Boosters and stamina are taken in one transaction. Gifts and a replay's boosters cost
    // nothing, and in the energy test no stamina is taken here.
    for (const BoosterType type : activeBoosters)
      if (!session->replay && !Includes(sandboxBoosters, type)) resourcesStateService->Remove(type, 1);
    if (!isEnergyTest) restedBonusStateService->TryDecrementStamina();
  });
  if (session->replay) return;
  // Built after the transaction, as `IsRested` must see the stamina already taken.
  session->activeBoosters = Dedoduva::BoosterFactory::CreateBoosters(
      activeBoosters, configService->GetConfig().boostersConfig.value_or(Dedoduva::BoostersConfig()),
      !isEnergyTest && restedBonusStateService->IsRested());
}

}  // namespace Vexo::Pimlo
