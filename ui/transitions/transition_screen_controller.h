#pragma once

#include <optional>
#include <string_view>

#include "platform/inject/injector.h"
#include "ui/transitions/iris_fade.h"
#include "ui/transitions/loading_screen.h"

namespace Vexo::Pimlo {

ENUMERATION(TransitionScreenType, Plain, IrisFade, LoadingScreen);

// Covers the screen while one scene takes the place of another. There is one cover at a time: whoever asks
// for another meanwhile gets the one that is up, and the first call to `Hide` takes it away.
//
//   co_await transitionScreenController->Show(TransitionScreenType::IrisFade);
//   …
//   co_await transitionScreenController->Hide();
class TransitionScreenController {
 public:
  void Inject(Platform::Injector& i) { i(appInfo); }
  // The loading screen is up from the first frame on.
  TransitionScreenController& Init(LoadingScreenView& loadingScreenView, IrisFadeView& irisFadeView);

  // Ends when everything is covered, and at once when something is covering it already.
  Platform::Task<> Show(TransitionScreenType type);
  // Ends when everything is to be seen again.
  Platform::Task<> Hide();
  // True when nothing is covered, not even in part.
  bool IsClear() const { return !isVisible && movement.IsOver(); }

  // Before `Show`: the key of the hint that the level wants, or nothing for any.
  void PrepareHintForIris(std::string_view enforcedHint);
  // The loading screen's version and user, after either has changed.
  void UpdateAppInfo();
  ITransitionScreen& GetTransitionScreen(TransitionScreenType type);

 private:
  using Movement = Platform::Task<> (ITransitionScreen::*)();
  static Platform::Task<> MoveAfter(Platform::Task<> before, ITransitionScreen* screen, Movement movement);

  AppInfo* appInfo = nullptr;
  std::optional<LoadingScreenController> loadingScreenController;
  std::optional<IrisFadeController> irisFadeController;
  ITransitionScreen* currentTransitionScreen = nullptr;
  bool isVisible = false;     // from the beginning of a show to that of its hiding
  Platform::Task<> movement;  // the latest; the next one waits for it
};

}  // namespace Vexo::Pimlo
