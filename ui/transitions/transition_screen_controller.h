#pragma once

#include <optional>
#include <string_view>

#include "platform/inject/injector.h"
#include "ui/transitions/iris_fade.h"
#include "ui/transitions/loading_screen.h"

namespace Vexo::Pimlo {

// TransitionScreenController covers the screen while one scene replaces another.

ENUMERATION(TransitionScreenType, Plain, IrisFade, LoadingScreen);

// There is only one cover at a time. Asking for another while one is shown keeps the first, and the first
// call to `Hide` removes it.
//
//   co_await transitionScreenController->Show(TransitionScreenType::IrisFade);
//   …
//   co_await transitionScreenController->Hide();
class TransitionScreenController {
 public:
  void Inject(Injector& i) { i(appInfo); }
  // The loading screen is shown from the first frame on.
  TransitionScreenController& Init(LoadingScreenView& loadingScreenView, IrisFadeView& irisFadeView);

  // Ends when the screen is covered, or at once if a cover is already shown.
  Task<> Show(TransitionScreenType type);
  // Ends when the cover is gone.
  Task<> Hide();
  // True when nothing is covered, not even in part.
  bool IsClear() const { return !isVisible && movement.IsOver(); }

  // Call this before `Show`, with the key of the hint that the level wants, or an empty text for any hint.
  void PrepareHintForIris(std::string_view enforcedHint);
  // Updates the version and the user id on the loading screen.
  void UpdateAppInfo();
  ITransitionScreen& GetTransitionScreen(TransitionScreenType type);

 private:
  using Movement = Task<> (ITransitionScreen::*)();
  static Task<> MoveAfter(Task<> before, ITransitionScreen* screen, Movement movement);

  AppInfo* appInfo = nullptr;
  std::optional<LoadingScreenController> loadingScreenController;
  std::optional<IrisFadeController> irisFadeController;
  ITransitionScreen* currentTransitionScreen = nullptr;
  bool isVisible = false;  // true from the start of Show to the start of Hide
  Task<> movement;         // the latest Show or Hide; the next one waits for it
};

}  // namespace Vexo::Pimlo
