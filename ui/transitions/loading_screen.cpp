/*
 * Fades the loading screen in and out, with the view activated before the fade in and deactivated
 * after the fade out, and fills in its version and user id.
 */
#include "ui/transitions/loading_screen.h"

#include <fmt/format.h>

#include "app/config/app_info.h"
#include "platform/canvas/text.h"
#include "platform/motion/moves.h"

namespace Vexo::Pimlo {

void LoadingScreenView::Fields(FieldVisitor& f) {
  f.Each(NAMED(versionLabel, userIdLabel, backgroundGroup, charactersGroup));
}

void LoadingScreenController::UpdateAppInfo(const AppInfo& appInfo) {
  // A version text of 1.4.2 and build 873 give 1.4.2.873.
  view->versionLabel->SetText(
      fmt::format("{}.{}", appInfo.GetVersion().Text(), appInfo.Instance().buildNumber));
  view->userIdLabel->SetText(appInfo.UserId());
}

Task<> LoadingScreenController::Show() {
  SetViewActive(true);
  co_await Fade(1);
}

Task<> LoadingScreenController::Hide() {
  co_await Fade(0);
  SetViewActive(false);
}

Tween LoadingScreenController::Fade(float alpha) const {
  // Both fades are joined and run side by side, so the change takes 0.5 seconds and not 1.
  return Sequence()
      .Join(FadeTo(view->backgroundGroup, alpha, animationDuration))
      .Join(FadeTo(view->charactersGroup, alpha, animationDuration));
}

}  // namespace Vexo::Pimlo
