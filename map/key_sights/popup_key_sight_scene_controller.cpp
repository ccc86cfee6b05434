/*
 * Runs a popup that compares the player's stars with what a key sight needs and lets the player
 * unlock it. ShowAndAwait fills the popup through Prepare, waits for an answer and hands over what
 * Unlock has left in `unlocked`. Prepare sets `meetsRequirements` once per showing, and that flag
 * then picks the texts, the sprites, the opening clip and the action of the main button.
 */
#include "map/key_sights/popup_key_sight_scene_controller.h"

#include <fmt/format.h>

#include "app/config/app_info.h"
#include "app/text/loca_keys.h"
#include "app/text/localization_service.h"
#include "state/maps/map_state_service.h"
#include "ui/motion/animations.h"
#include "ui/widgets/click_button.h"

namespace Vexo::Pimlo {

void PopupKeySightSceneRoot::Fields(FieldVisitor& f) {
  PopupSceneRoot::Fields(f);
  f.Each(NAMED(title, description, starsLabel, button, debugButton, unlockSprites, okSprites, rays,
               unlockableIntro, lockedIntro));
}

void PopupKeySightSceneController::Inject(Injector& i) {
  InjectPopup(i);
  i(container, localizationService, mapStateService, appInfo);
}

Task<std::optional<UnlockKeySightResult>> PopupKeySightSceneController::ShowAndAwait(
    const KeySightConfig* config) {
  const Task<PopupResult> answer = Ask([this, config] { Prepare(*config); });
  co_await answer;
  // The exchange empties the field, so each result is handed out once.
  co_return std::exchange(unlocked, std::nullopt);
}

void PopupKeySightSceneController::Prepare(const KeySightConfig& config) {
  const int stars = mapStateService->GlobalStarAmount();
  // Only the pointer is kept, and Unlock reads it later, so the config must outlive the popup.
  keySight = &config;
  meetsRequirements = stars >= config.requiredStars;
  unlocked.reset();

  const PopupKeySightSceneRoot& root = *sceneRoot;
  // Both ways out stay open only while stars are missing: with 14 of 15 the popup can be
  // dismissed, with 15 of 15 it cannot.
  root.closeButton->Owner().SetActive(!meetsRequirements);
  root.backgroundButton->SetEnabled(!meetsRequirements);
  root.debugButton->Owner().SetActive(appInfo->IsDebugMode());
  root.rays->SetActive(meetsRequirements);
  root.title->SetText(localizationService->GetText(config.id));
  root.description->SetText(localizationService->GetText(
      meetsRequirements ? LocaKeys::Popup_Keysight_EnoughStars : LocaKeys::Popup_Keysight_NeedsStars));
  root.starsLabel->SetText(fmt::format("{} / {}", stars, config.requiredStars));
  root.button->SetSprites(meetsRequirements ? root.unlockSprites : root.okSprites);
  root.button->SetText(localizationService->GetText(meetsRequirements ? LocaKeys::PopupKeySight_Button_Unlock
                                                                      : LocaKeys::General_Button_Ok));
}

// The popup does not wait for the rays before it takes touches.
Tween PopupKeySightSceneController::OpenAnimation() {
  const PopupKeySightSceneRoot& root = *sceneRoot;
  const Asset<Clip>& intro = meetsRequirements ? root.unlockableIntro : root.lockedIntro;
  root.rays->SetLocalScale(0);
  // The rays finish 1.2 seconds after the start (0.4 delay plus 0.8 growth). They run on `showing`
  // and are left out of the returned sequence, which holds just the clip.
  ScaleTo(root.rays, 2, 0.8f).Delay(0.4f).Ease(Ease::OutBack).On(showing);
  ShowClip(root, intro, 0);
  return Sequence().Append(TweenClip(root, intro));
}

void PopupKeySightSceneController::AddListeners() {
  PopupSceneController::AddListeners();
  sceneRoot->button->clicked.Add(listeners, [this] { meetsRequirements ? Unlock() : OnClosePopup(); });
  // This skips the star check, so Prepare shows the button in debug mode only.
  sceneRoot->debugButton->clicked.Add(listeners, [this] { Unlock(); });
}

void PopupKeySightSceneController::Unlock() {
  // The result must be stored before Answer, because the answer lets ShowAndAwait go on and read
  // it.
  unlocked = container->Create<UnlockKeySightCommand>()->Init(*keySight).Execute();
  Answer(PopupResult::Confirmed);
}

}  // namespace Vexo::Pimlo
