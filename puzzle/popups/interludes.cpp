/*
 * Plays two scenes that close without a tap. The command opens the first one if the attempt calls
 * for it and awaits `SayGoodNight`; `Ask` fills the scene, and `AddListeners` then starts the
 * timer that hides it. The second follows the same path with a clip in place of the timer: `Ask`
 * shows the clip, `AddListeners` plays it, and its completion hides the popup.
 */
#include "puzzle/popups/interludes.h"

#include "app/config/config_service.h"
#include "app/scene/scene_controller_service.h"
#include "app/text/loca_keys.h"
#include "app/text/localization_service.h"
#include "app/text/localized.h"
#include "platform/async/run.h"
#include "puzzle/popups/rested_panel.h"
#include "state/levels/dedoduva_session.h"
#include "state/maps/rested_bonus_state_service.h"
#include "state/player/resources_state_service.h"
#include "ui/motion/animations.h"

namespace Vexo::Pimlo {

void RestedBonusTransitionSceneRoot::Fields(FieldVisitor& f) {
  PopupSceneRoot::Fields(f);
  f.Each(NAMED(maxShowTime, rbsView, description, button));
}

void RestedBonusTransitionSceneController::Inject(Injector& i) {
  InjectPopup(i);
  i(container, localizationService, restedBonusStateService);
}

Task<PopupResult> RestedBonusTransitionSceneController::SayGoodNight() {
  return Ask([this] { Fill(); });
}

void RestedBonusTransitionSceneController::Fill() {
  SetSceneRootActive(true);
  LocalizeTexts(sceneRoot->Owner(), *localizationService);
  const RestedBonusTransitionSceneRoot& root = *sceneRoot;
  const std::string_view descriptionKey = restedBonusStateService->IsEnergyTest()
                                              ? LocaKeys::PopupRestedBonusEmpty_Description_Energy
                                              : LocaKeys::PopupRestedBonusTransition_Description;
  root.description->SetText(localizationService->GetText(
      descriptionKey, {{"amount", restedBonusStateService->Config().restedBonus}}));
  container->Create<RestedPanelController>()->Init(*root.rbsView);
  root.rbsView->HideShopButtons();
  // The panel starts as rested whatever the stamina is now, so that `FallAsleep` has a change to
  // show.
  root.rbsView->SetRested(true);
}

void RestedBonusTransitionSceneController::AddListeners() {
  sceneRoot->button->clicked.Add(listeners, [this] { Hide(); });
  listeners.Run(FallAsleep());
}

Task<> RestedBonusTransitionSceneController::FallAsleep() {
  sceneRoot->rbsView->SetRested(false);
  // The wait starts with the listeners, so with a `maxShowTime` of 2 the scene stays for two
  // seconds after that unless it is tapped.
  co_await RealSeconds(sceneRoot->maxShowTime);
  Hide();
}

Task<> TryShowRestedBonusTransitionCommandAsync::ExecuteInternal() {
  // `wasRested` is set when the attempt starts on the last stamina. A refill since then makes the
  // amount positive and skips the scene.
  if (!session->wasRested || resourcesStateService->GetAmount(CurrencyType::Stamina) > 0) co_return;
  auto* transition = co_await sceneControllerService->OpenAsync<RestedBonusTransitionSceneController>();
  co_await transition->SayGoodNight();
}

void BrokenBoneSceneRoot::Fields(FieldVisitor& f) {
  PopupSceneRoot::Fields(f);
  f.Each(NAMED(brokenBoneAnimation));
}

Task<PopupResult> BrokenBoneSceneController::PlayBrokenBoneAnimation() {
  return Ask([this] { ShowClip(sceneRoot, sceneRoot->brokenBoneAnimation, 0); });
}

// There is nothing to tap. The clip begins when the scene has opened.
void BrokenBoneSceneController::AddListeners() {
  // `Hide` ends the task that `PlayBrokenBoneAnimation` returned, so the caller waits for the
  // whole clip.
  DoPlayAnimationWithEvents(sceneRoot, sceneRoot->brokenBoneAnimation, -1)
      .OnComplete([this] { Hide(); })
      .On(listeners);
}

}  // namespace Vexo::Pimlo
