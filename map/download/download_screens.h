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
  void Fields(Platform::FieldVisitor& f) override;
  Platform::Asset<Platform::Clip> showClip;
};

class DownloadBackgroundSceneController final : public SceneController<DownloadBackgroundSceneRoot> {
 public:
  // Ends when the cloth covers the screen.
  Platform::Task<> Show();
};

class DownloadNarrativeSceneRoot final : public UIScreenSceneRoot {
 public:
  void Fields(Platform::FieldVisitor& f) override;

  // A location's pictures are named "<id>_download_hint_01" and "_02". Both are optional.
  Platform::Asset<SpriteLibrary> pictures;
  Platform::Handle<Platform::Object> singleImageParent, multipleImageParent;
  Platform::Handle<Platform::Image> centerImage, topImage, bottomImage;
  Platform::Handle<Platform::Text> singleImageText, multipleImageText;
  Platform::Handle<ClickButton> continueButton;
};

// Shows one or two postcards and a few words about the location that the player travels to.
class DownloadNarrativeSceneController final : public SceneController<DownloadNarrativeSceneRoot> {
 public:
  void Inject(Platform::Injector& i) override { i(localizationService); }

  // The page stays hidden for a location without pictures.
  void Show(const std::string& mapId);
  bool HasNarration() const { return IsSceneRootActive(); }
  // Shows the button, and ends when it is tapped. The page stays until the map takes its place.
  Platform::Task<> AwaitContinueButton();

 private:
  LocalizationService* localizationService = nullptr;
};

// A bar with its percentage and two lines of text.
class ProgressBarView final : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override;

  float Value() const;
  // The bar stays within 0 and 1, but the percentage does not.
  void SetValue(float value);
  void ShowPercentageText(bool show) { percentageText->SetEnabled(show); }

  Platform::Handle<Platform::Text> infoText, debugText;

 private:
  Platform::Handle<Platform::Text> percentageText;
  Platform::Handle<FillBar> fillBar;
};

class DownloadingScreenSceneRoot final : public UIScreenSceneRoot {
 public:
  void Fields(Platform::FieldVisitor& f) override;

  Platform::Handle<Platform::Text> versionLabel, userIdLabel;
  Platform::Handle<ProgressBarView> progressBarView;
  Platform::Handle<Platform::Object> scenery;  // It fills the screen where there is no narration.
  Platform::Handle<Platform::Image> wagon;
  std::vector<Platform::Asset<Platform::Sprite>> wagonPictures;
};

// Shows how far a download has come. It does not hide itself, since the next download may follow at once.
class DownloadingScreenSceneController final : public SceneController<DownloadingScreenSceneRoot> {
 public:
  void Inject(Platform::Injector& i) override { i(appInfo, localizationService, sceneControllerService); }

  // Shows the screen, starts the download a frame later, and returns its result.
  Platform::Task<bool> ShowAndAwait(std::function<Platform::Task<bool>()> downloadTask, std::string infoText);
  void UpdateDownloadingInfo(const std::string& filename, std::uint64_t size, std::uint64_t downloadedBytes);
  void ShowProgressBar(bool show) { sceneRoot->progressBarView->Owner().SetActive(show); }
  void HideProgressBar() { ShowProgressBar(false); }

 private:
  AppInfo* appInfo = nullptr;
  LocalizationService* localizationService = nullptr;
  SceneControllerService* sceneControllerService = nullptr;
};

}  // namespace Vexo::Pimlo
