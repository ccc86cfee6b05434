/*
 * Drives the three scenes that cover a journey: a background animation, a page of postcards with a
 * continue button, and a progress screen wrapped around a download. The narrative page uses its
 * own active state to tell whether it has anything to show, so Show must run before HasNarration
 * or AwaitContinueButton. The progress screen starts the task it is given, while the caller feeds
 * it byte counts through UpdateDownloadingInfo, which passes them on to ProgressBarView.
 */
#include "map/download/download_screens.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "app/config/app_info.h"
#include "app/scene/scene_controller_service.h"
#include "app/text/bytes_formatter.h"
#include "app/text/loca_keys.h"
#include "app/text/localization_service.h"
#include "platform/async/completion.h"
#include "platform/async/run.h"
#include "ui/motion/animations.h"
#include "ui/widgets/click_button.h"
#include "ui/widgets/fitting.h"

namespace Vexo::Pimlo {

void DownloadBackgroundSceneRoot::Fields(FieldVisitor& f) {
  UIScreenSceneRoot::Fields(f);
  f.Each(NAMED(showClip));
}

Task<> DownloadBackgroundSceneController::Show() {
  SetSceneRootActive(true);
  co_await DoPlayAnimation(sceneRoot, sceneRoot->showClip, -1);
}

void DownloadNarrativeSceneRoot::Fields(FieldVisitor& f) {
  UIScreenSceneRoot::Fields(f);
  f.Each(NAMED(pictures, singleImageParent, multipleImageParent, centerImage, topImage, bottomImage,
               singleImageText, multipleImageText, continueButton));
}

void DownloadNarrativeSceneController::Show(const std::string& mapId) {
  const DownloadNarrativeSceneRoot& root = *sceneRoot;
  const std::string narrationKey = mapId + "_download_hint";
  const Asset<Sprite>* top = root.pictures->GetValue(narrationKey + "_01");
  const Asset<Sprite>* bottom = root.pictures->GetValue(narrationKey + "_02");
  // Hiding comes before the early return, so that a page from an earlier call does not stay up and
  // HasNarration answers false.
  SetSceneRootActive(false);
  if (!top && !bottom) return;

  // The second picture alone chooses the layout. With only "_01", that picture goes to the centre
  // image. With only "_02", the layout for two is used and its top image is switched off.
  root.singleImageParent->SetActive(!bottom);
  root.multipleImageParent->SetActive(bottom != nullptr);
  root.topImage->SetEnabled(top != nullptr);
  if (top) (bottom ? root.topImage : root.centerImage)->SetSprite(*top);
  if (bottom) root.bottomImage->SetSprite(*bottom);
  (bottom ? root.multipleImageText : root.singleImageText)
      ->SetText(localizationService->GetText(narrationKey));
  root.continueButton->SetText(localizationService->GetText(LocaKeys::General_Button_Continue));
  // The button stays hidden until AwaitContinueButton, so the page can be read during the download
  // without offering a way on.
  root.continueButton->Owner().SetActive(false);
  SetSceneRootActive(true);
}

Task<> DownloadNarrativeSceneController::AwaitContinueButton() {
  // This is not a coroutine, so its locals are gone while the caller waits. The handler therefore
  // holds its own copy of the completion.
  const Completion<> tapped(lifetime.Token());
  sceneRoot->continueButton->Owner().SetActive(true);
  sceneRoot->continueButton->clicked.Add(lifetime, [tapped] { tapped.TrySet(); });
  DoShow(sceneRoot->continueButton, 0.3f);
  return tapped.Wait();
}

void ProgressBarView::Fields(FieldVisitor& f) { f.Each(NAMED(infoText, debugText, percentageText, fillBar)); }

float ProgressBarView::Value() const { return fillBar->Value(); }

void ProgressBarView::SetValue(float value) {
  // NaN would pass through std::clamp unchanged, so the bar and the text keep their last values
  // instead.
  if (std::isnan(value)) return;
  fillBar->SetValue(std::clamp(value, 0.0f, 1.0f));
  percentageText->SetText(fmt::format("{:.0f}%", value * 100));
}

void DownloadingScreenSceneRoot::Fields(FieldVisitor& f) {
  UIScreenSceneRoot::Fields(f);
  f.Each(NAMED(versionLabel, userIdLabel, progressBarView, scenery, wagon, wagonPictures));
}

Task<bool> DownloadingScreenSceneController::ShowAndAwait(std::function<Task<bool>()> downloadTask,
                                                          std::string infoText) {
  const DownloadingScreenSceneRoot& root = *sceneRoot;
  // The screen is reused for several downloads, and the bar may have been hidden after the last
  // one.
  ShowProgressBar(true);
  root.progressBarView->SetValue(0);
  root.progressBarView->infoText->SetText(std::move(infoText));
  root.progressBarView->debugText->SetText("");
  root.progressBarView->debugText->SetEnabled(appInfo->IsIntegrationBuild());
  root.versionLabel->SetText(
      fmt::format("{}.{}", appInfo->GetVersion().Text(), appInfo->Instance().buildNumber));
  root.userIdLabel->SetText(appInfo->UserId());
  root.scenery->SetActive(
      !sceneControllerService->GetActiveSceneController<DownloadNarrativeSceneController>());
  // This test must precede the activation below. When one download follows another, the screen is
  // still active and the wagon's animation is not started twice.
  if (!IsSceneRootActive()) DoFlipBook(root.wagon, root.wagonPictures).On(lifetime);
  SetSceneRootActive(true);
  co_await NextFrame();
  co_return co_await downloadTask();
}

void DownloadingScreenSceneController::UpdateDownloadingInfo(const std::string& filename, std::uint64_t size,
                                                             std::uint64_t downloadedBytes) {
  if (size == 0) return;
  // The subtraction is unsigned and would wrap if more bytes arrived than announced. With a size
  // of 200 and 250 downloaded, 0 remain, the bar is full and the percentage reads 125%.
  const auto remaining = static_cast<std::int64_t>(size - std::min(downloadedBytes, size));
  ProgressBarView& bar = *sceneRoot->progressBarView;
  bar.SetValue(static_cast<float>(downloadedBytes) / static_cast<float>(size));
  const std::string amount =
      BytesFormatter::GetString(remaining, localizationService->CurrentLanguage().cultureCode);
  bar.infoText->SetText(localizationService->GetText(LocaKeys::Download_Remaining, {{"size", amount}}));
  bar.debugText->SetText(filename);
}

}  // namespace Vexo::Pimlo
