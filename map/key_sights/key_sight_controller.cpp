/*
 * Derives the state of each key sight from the saved progress, shows it on the landmark and the
 * floating button, and runs the unlock from the popup to the rewards. The provider builds the
 * controllers when the map is set up, and the floating buttons are attached afterwards. While an
 * unlock is in progress the state is Unlocking, which holds back view updates and further taps
 * until the state is derived again. A key sight that has just met its requirements is still shown
 * as locked until its animation has played.
 */
#include "map/key_sights/key_sight_controller.h"

#include <fmt/format.h>

#include <algorithm>

#include "app/error/crash_reporting.h"
#include "app/scene/event_system_service.h"
#include "app/scene/scene_controller_service.h"
#include "app/sound/sound_keys.h"
#include "app/text/localization_service.h"
#include "app/tracking/map_flow_timer.h"
#include "hud/rewards/reward_animation_scene_controller.h"
#include "map/diorama/key_sight_game_view.h"
#include "map/diorama/map_camera_scene_controller.h"
#include "map/key_sights/floating_key_sight_controller.h"
#include "map/key_sights/popup_key_sight_scene_controller.h"
#include "map/key_sights/popup_location_complete_scene_controller.h"
#include "platform/content/content.h"
#include "state/levels/dedoduva_session.h"
#include "state/maps/map_state_service.h"

namespace Vexo::Pimlo {

// Open popups matter only for an unlocked key sight that is not complete: KeyAvailable gives
// Highlighted on the open map and Painted behind a popup. Unlocking has no look of its own,
// because UpdateView returns before it gets here.
static KeySightGameView::Look LookOf(KeySightState state, bool isBehindPopup) {
  using Look = KeySightGameView::Look;
  if (state == KeySightState::Locked) return Look::Plain;
  if (state == KeySightState::MeetsRequirements) return Look::Ready;
  return state == KeySightState::Complete || isBehindPopup ? Look::Painted : Look::Highlighted;
}

void KeySightController::Inject(Injector& i) {
  i(container, mapStateService, localizationService, popupStackService, sceneControllerService,
    eventSystemService, soundService, mapCamera);
}

void KeySightController::Init(const KeySightConfig& keySightConfig, KeySightGameView& view,
                              ChallengeLevel& challengeLevel) {
  config = &keySightConfig;
  gameView = &view;
  challenge = &challengeLevel;
  challenge->title = localizationService->GetText(config->id);
  challenge->trackingId =
      GetLevelTrackingId(mapStateService->CurrentMapId(), config->id, challenge->LevelId());
  popupStackService->Register(lifetime, *this);

  UpdateState();
  const std::shared_ptr<DedoduvaSession> session = GetCurrentDedoduvaSession(*container);
  // The session's progress counts as stars only when a map level was played. After a challenge it
  // stands for medals, which do not count towards the requirement.
  const int newStars = session && session->level->AsMapLevel() ? session->ProgressDelta() : 0;
  // Compares the stars before and after the level. With 12 stars, 3 of them new, and 10 required,
  // the player had 9 before, so the key sight is just unlocked. With 9 required it was within
  // reach already, and nothing is animated.
  isJustUnlocked = state == KeySightState::MeetsRequirements &&
                   mapStateService->GlobalStarAmount() - newStars < config->requiredStars;
  UpdateView();
}

void KeySightController::SetFloatingUiController(FloatingKeySightController& floatingButton,
                                                 IKeySightHost& mapUi) {
  uiController = &floatingButton;
  host = &mapUi;
  uiController->SetWorldPosition(gameView->ButtonPosition());
  uiController->View().requirements->Init(config->requiredStars);
  uiController->View().button->clicked.Add(lifetime, [this] { OnUiButtonClicked(); });
  // The update in Init ran without a button, so the state is shown once more now that there is
  // one.
  UpdateView();
}

void KeySightController::Dispose() {
  lifetime.End();
  uiController = nullptr;
  // Whoever still waits for the rewards is released with a cancellation instead of waiting for
  // ever.
  rewardAnimationDone.TryFail(Cancelled());
}

const KeySightCameraFocus& KeySightController::CameraFocus() const { return gameView->CameraFocus(); }

Object& KeySightController::Button() const { return uiController->View().button->Owner(); }

Object& KeySightController::HighlightButton(bool highlight) const {
  uiController->View().highlight->SetActive(highlight);
  return uiController->View().Owner();
}

void KeySightController::AddCommandToUnlockAnimation(std::function<Task<>()> command) {
  commands.push_back(std::move(command));
}

void KeySightController::OnEmptyStack() {
  // The popup of this key sight empties the stack too when it closes. The state has to stay
  // Unlocking then, until the unlock animation or the closed popup settles it.
  if (state == KeySightState::Unlocking) return;
  UpdateState();
  UpdateView();
}

// This overwrites Unlocking as well, so callers decide when an unlock is over. The flag for a
// fresh unlock can only be cleared here, since Init alone sets it.
void KeySightController::UpdateState() {
  const bool isUnlocked = mapStateService->CurrentMapStateController().IsKeySightUnlocked(config->id);
  state = StateOfKeySight(*config, isUnlocked, mapStateService->GlobalStarAmount(), *challenge);
  if (state != KeySightState::MeetsRequirements) isJustUnlocked = false;
}

void KeySightController::UpdateView() {
  if (state == KeySightState::Unlocking) return;
  const KeySightState shown = isJustUnlocked ? KeySightState::Locked : state;
  const bool isBehindPopup = popupStackService->StackTop() != nullptr;
  gameView->SetLook(LookOf(shown, isBehindPopup));
  gameView->ShowUnlockedObjects(IsUnlocked() && state != KeySightState::Complete);
  gameView->HighlightCharacters(!isBehindPopup);
  if (uiController) uiController->SetState(shown);
}

Tween KeySightController::PlayMeetRequirementAnimation(bool withSound) {
  const auto showState = [this] {
    // The flag has to be cleared before the update, which would otherwise show the tag as locked
    // again.
    isJustUnlocked = false;
    UpdateView();
  };
  return uiController->PlayMeetRequirementAnimation(withSound).AppendCall(showState).On(lifetime);
}

void KeySightController::OnUiButtonClicked() {
  if (IsUnlocked())
    host->ZoomIn(*this);
  else if (state != KeySightState::Unlocking)
    lifetime.Run(OpenKeysightPopup());
}

Task<> KeySightController::OpenKeysightPopup() {
  // Set before the first wait, so that a second tap during loading opens no second popup.
  state = KeySightState::Unlocking;
  std::optional<UnlockKeySightResult> unlocked;
  try {
    auto* popup = co_await sceneControllerService->LoadAsync<PopupKeySightSceneController>();
    if (popup) unlocked = co_await popup->ShowAndAwait(config);
  } catch (const Cancelled&) {
    // The popup was taken away, which counts as closing it.
  }
  // The result is empty when no popup was loaded, when it ended without an unlock or when it was
  // cancelled. The state is derived first, because UpdateView does nothing while it is Unlocking.
  if (!unlocked) {
    UpdateState();
    UpdateView();
    co_return;
  }

  co_await PlayKeysightUnlockAnimation();
  while (!commands.empty()) {
    // The command leaves the list before it runs, so it may add further commands, which run next.
    // If A is added and then B, B runs first.
    const std::function<Task<>()> command = std::move(commands.back());
    commands.pop_back();
    co_await command();
  }
  co_await ShowRewards(*std::move(unlocked));
  rewardAnimationDone.TrySet();
  host->EndUnlock();
}

Task<> KeySightController::PlayKeysightUnlockAnimation() {
  // Input stays blocked until this coroutine ends, including the last second of pause.
  const OnLeave blocked = eventSystemService->BlockInput();
  mapCamera->AnimateZoomIn(CameraFocus());
  host->ZoomIntoKeySight(*this);
  soundService->Play(UiSoundKeys::KeySightUnlock);
  co_await gameView->PlayUnlock(mapCamera->Camera());
  // Replaces Unlocking with the state from the saved progress. Without it, the update below would
  // be skipped.
  UpdateState();
  UpdateView();
  co_await Seconds(1);
}

// The applause appears only when the unlock has completed the location. The rewards for the key
// sight and those for the location are then revealed together in one list, the key sight's first.
Task<> KeySightController::ShowRewards(UnlockKeySightResult unlocked) {
  if (!unlocked.mapCompleteRewards.empty()) {
    auto* applause = co_await sceneControllerService->LoadAsync<PopupLocationCompleteSceneController>();
    if (applause) co_await applause->ShowPopup();
  }
  std::vector<Reward>& rewards = unlocked.rewards;
  rewards.insert(rewards.end(), unlocked.mapCompleteRewards.begin(), unlocked.mapCompleteRewards.end());
  co_await RevealRewards(sceneControllerService, rewards, RevealStyle::Background::Darkened);
}

void KeySightControllerProvider::Inject(Injector& i) { i(container, content, mapStateService, mapFlowTimer); }

void KeySightControllerProvider::Init(Lifetime& mapLifetime,
                                      const std::vector<Handle<KeySightGameView>>& gameViews) {
  // Controllers of an earlier setup are disposed before new ones are made, so they no longer react
  // to popups.
  for (const auto& controller : std::exchange(controllers, {})) controller->Dispose();
  const std::vector<KeySightConfig>& configs = mapStateService->CurrentMapConfig().keySights;
  const std::vector<ChallengeLevel*>& challenges = mapStateService->CurrentChallengeLevels();
  for (std::size_t i = 0; i < configs.size(); i++) {
    // Views are matched by id, so their order in the scene does not matter, while challenges are
    // matched by index.
    const auto view =
        std::ranges::find(gameViews, configs[i].id, [](const auto& each) { return each->Id(); });
    if (view == gameViews.end())
      CrashlyticsHelper::LogToCrashlytics("This key sight as not found! " + configs[i].id);
    if (i >= challenges.size())
      CrashlyticsHelper::LogToCrashlytics(
          fmt::format("Challenge not configured for keysight{} {}", mapStateService->CurrentMapId(), i));
    if (view == gameViews.end() || challenges.empty()) continue;

    const auto controller = container->Create<KeySightController>();
    // When there are fewer challenges than key sights, the last challenge is shared: with 5 key
    // sights and 3 challenges, those at index 3 and 4 use the challenge at index 2. The check
    // above has ruled out an empty list, for which the index would wrap around.
    controller->Init(configs[i], **view, *challenges[std::min(i, challenges.size() - 1)]);
    controllers.push_back(controller);
    // The callback holds a reference, so the controller lives until the map ends even if the list
    // is replaced before. Dispose can therefore run twice on one controller.
    mapLifetime.OnEnd([controller] { controller->Dispose(); });
  }
}

void KeySightControllerProvider::CreateFloatingButtons(FloatingUiController& floatingUi,
                                                       IKeySightHost& host) {
  // Init has to come first, since buttons are made for the controllers that exist now.
  const Asset<Template> button = content->Get<Template>("map/key_sight_button");
  for (const auto& controller : controllers)
    controller->SetFloatingUiController(floatingUi.Create<FloatingKeySightController>(*button), host);
}

KeySightController* KeySightControllerProvider::GetController(std::string_view id) const {
  for (const auto& controller : controllers)
    if (controller->Config().id == id) return controller.get();
  return nullptr;
}

// If key sights share a challenge, the first of them in the order of the configuration is
// returned.
KeySightController* KeySightControllerProvider::GetController(const BaseLevel& level) const {
  for (const auto& controller : controllers)
    if (controller->Challenge().LevelId() == level.LevelId()) return controller.get();
  return nullptr;
}

int KeySightControllerProvider::GetUnlockCount() const {
  return static_cast<int>(std::ranges::count_if(controllers, &KeySightController::IsUnlocked));
}

Tween KeySightControllerProvider::PlayMeetRequirementAnimations() {
  const Tween animations = Sequence();
  float start = 0;
  for (const auto& controller : controllers) {
    if (!controller->IsJustUnlocked()) continue;
    mapFlowTimer->CheckSeconds("MeetRequirements delay");
    // Three fresh key sights start at 0, 0.075 and 0.15 seconds, and their animations overlap.
    // Only the first one starts at 0, so the sound plays once. With no fresh key sight the
    // sequence stays empty.
    animations.Insert(start, controller->PlayMeetRequirementAnimation(start == 0));
    start += 0.075f;
  }
  return animations;
}

}  // namespace Vexo::Pimlo
