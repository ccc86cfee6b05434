/*
 * Keeps one cover over the screen at a time and queues its movements. `isVisible` changes as soon
 * as Show or Hide is called, while the movement itself waits for the one before it. Init must run
 * first, since it creates the two controllers that the rest relies on.
 */
#include "ui/transitions/transition_screen_controller.h"

#include "app/error/crash_reporting.h"
#include "platform/draw/texture_loader.h"

namespace Vexo::Pimlo {

TransitionScreenController& TransitionScreenController::Init(LoadingScreenView& loadingScreenView,
                                                             IrisFadeView& irisFadeView) {
  irisFadeController.emplace(irisFadeView);
  loadingScreenController.emplace(loadingScreenView);
  loadingScreenController->SetViewActive(true);
  UpdateAppInfo();
  // The loading screen is up without a Show, so the first Hide fades it out.
  isVisible = true;
  currentTransitionScreen = &*loadingScreenController;
  return *this;
}

Task<> TransitionScreenController::Show(TransitionScreenType type) {
  if (isVisible) return {};
  isVisible = true;
  currentTransitionScreen = &GetTransitionScreen(type);
  return movement = MoveAfter(movement, currentTransitionScreen, &ITransitionScreen::Show);
}

Task<> TransitionScreenController::Hide() {
  if (!isVisible) return {};
  isVisible = false;
  return movement = MoveAfter(movement, currentTransitionScreen, &ITransitionScreen::Hide);
}

// The screen is passed in, so a waiting Hide keeps its own even when a later Show has changed
// `currentTransitionScreen`. If the iris is shown and hidden and the loading screen is shown at
// once, the Hide still acts on the iris.
Task<> TransitionScreenController::MoveAfter(Task<> before, ITransitionScreen* screen, Movement movement) {
  co_await before;
  if (movement == &ITransitionScreen::Hide) co_await TexturesReady();
  co_await (screen->*movement)();
}

void TransitionScreenController::PrepareHintForIris(std::string_view enforcedHint) {
  if (isVisible)
    CrashlyticsHelper::LogToCrashlytics("Hint prepared during showing. This should not happen");
  else
    irisFadeController->PrepareHint(enforcedHint);
}

void TransitionScreenController::UpdateAppInfo() { loadingScreenController->UpdateAppInfo(*appInfo); }

ITransitionScreen& TransitionScreenController::GetTransitionScreen(TransitionScreenType type) {
  switch (type) {
    case TransitionScreenType::LoadingScreen:
      return *loadingScreenController;
    case TransitionScreenType::IrisFade:
      return *irisFadeController;
  }
  // Plain has no screen here and ends in this throw.
  throw OutOfRange("type");
}

}  // namespace Vexo::Pimlo
