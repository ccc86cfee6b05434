#pragma once

#include "platform/async/lifetime.h"
#include "platform/canvas/image.h"
#include "platform/inject/injector.h"
#include "platform/motion/tween.h"
#include "ui/widgets/click_button.h"

namespace Vexo::Pimlo {

// DedoduvaMenuController runs the menu within a level. DedoduvaMenuView holds its parts.

class AppInfo;
class ILevelHost;
class LocalizationService;

class DedoduvaMenuView final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  Handle<Object> options;                                          // the panel
  float dedoduvaMenuHeightOpen = 0, dedoduvaMenuHeightClosed = 0;  // where it hangs within its parent
  Handle<Group> background;
  Handle<ClickButton> menuButton, closeMenuButton;
  Handle<ClickButton> quitButton, sfxButton, musicButton, helpButton, exportButton;
  Handle<Image> disabledSfxImage, disabledMusicImage;
};

// The small menu in the corner of a level: sound, music, help and the way out. The level goes on behind it.
class DedoduvaMenuController {
 public:
  void Inject(Injector& i) { i(appInfo, localizationService, soundService); }

  void Init(DedoduvaMenuView& newView, ILevelHost& newHost);
  // The buttons react until `listeners` ends.
  void AddListeners(Lifetime& listeners);

  void OpenMenu();
  void CloseWithSound();
  // Returns false when the menu was closed already.
  bool CloseMenu();

 private:
  Tween Slide(float height, Ease ease, float shade);
  void ShowPanel(bool on);
  void ShowButtons();
  void ShowVolumes();
  void OnQuitButtonClicked();
  void OnToggleSfxClicked();
  void OnToggleMusicClicked();

  AppInfo* appInfo = nullptr;
  LocalizationService* localizationService = nullptr;
  ISoundService* soundService = nullptr;

  Handle<DedoduvaMenuView> view;
  ILevelHost* host = nullptr;
  bool isOpen = false;
  float initialSoundVolume = 0, initialMusicVolume = 0;  // The toggles bring these back.
  Lifetime movement;
};

}  // namespace Vexo::Pimlo
