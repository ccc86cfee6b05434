#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "app/scene/scene_controller.h"
#include "platform/canvas/image.h"
#include "platform/canvas/text.h"
#include "platform/motion/clip.h"
#include "ui/helpers/asset_library.h"

// These three scenes are shown on the way to another location. From the back to the front: DownloadBackground
// covers the old location, DownloadNarrative tells of the new one, and DownloadingScreen shows the progress.

namespace Vexo::Pimlo {

class AppInfo;
class ClickButton;
class FillBar;
class LocalizationService;
class SceneControllerService;

class DownloadBackgroundSceneRoot final : public UIScreenSceneRoot {
 public:
  void Fields(FieldVisitor& f) override;
  Asset<Clip> showClip;
};

class DownloadBackgroundSceneController final : public SceneController<DownloadBackgroundSceneRoot> {
 public:
  // Ends when the cloth covers the screen.
  Task<> Show();
};

class DownloadNarrativeSceneRoot final : public UIScreenSceneRoot {
 public:
  void Fields(FieldVisitor& f) override;

  // A location's pictures are named "<id>_download_hint_01" and "_02". Both are optional.
  Asset<SpriteLibrary> pictures;
  Handle<Object> singleImageParent, multipleImageParent;
  Handle<Image> centerImage, topImage, bottomImage;
  Handle<Text> singleImageText, multipleImageText;
  Handle<ClickButton> continueButton;
};

// Shows one or two postcards and a few words about the location that the player travels to.
class DownloadNarrativeSceneController final : public SceneController<DownloadNarrativeSceneRoot> {
 public:
  void Inject(Injector& i) override { i(localizationService); }

  // The page stays hidden for a location without pictures.
  void Show(const std::string& mapId);
  bool HasNarration() const { return IsSceneRootActive(); }
  // Shows the button, and ends when it is tapped. The page stays until the map takes its place.
  Task<> AwaitContinueButton();

 private:
  LocalizationService* localizationService = nullptr;
};

// A bar with its percentage and two lines of text.
class ProgressBarView final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  float Value() const;
  // The bar stays within 0 and 1, but the percentage does not.
  void SetValue(float value);
  void ShowPercentageText(bool show) { percentageText->SetEnabled(show); }

  Handle<Text> infoText, debugText;

 private:
  Handle<Text> percentageText;
  Handle<FillBar> fillBar;
};

class DownloadingScreenSceneRoot final : public UIScreenSceneRoot {
 public:
  void Fields(FieldVisitor& f) override;

  Handle<Text> versionLabel, userIdLabel;
  Handle<ProgressBarView> progressBarView;
  Handle<Object> scenery;  // It fills the screen where there is no narration.
  Handle<Image> wagon;
  std::vector<Asset<Sprite>> wagonPictures;
};

// Shows how far a download has come. It does not hide itself, since the next download may follow at once.
class DownloadingScreenSceneController final : public SceneController<DownloadingScreenSceneRoot> {
 public:
  void Inject(Injector& i) override { i(appInfo, localizationService, sceneControllerService); }

  // Shows the screen, starts the download a frame later, and returns its result.
  Task<bool> ShowAndAwait(std::function<Task<bool>()> downloadTask, std::string infoText);
  void UpdateDownloadingInfo(const std::string& filename, std::uint64_t size, std::uint64_t downloadedBytes);
  void ShowProgressBar(bool show) { sceneRoot->progressBarView->Owner().SetActive(show); }
  void HideProgressBar() { ShowProgressBar(false); }

 private:
  AppInfo* appInfo = nullptr;
  LocalizationService* localizationService = nullptr;
  SceneControllerService* sceneControllerService = nullptr;
};

}  // namespace Vexo::Pimlo
