#pragma once

#include <optional>

#include "platform/canvas/text.h"
#include "state/commands/unlock_key_sight_command.h"
#include "ui/popups/popup_scene_controller.h"

namespace Vexo::Pimlo {

// PopupKeySightSceneController tells how many stars a key sight needs. When the player has them, the popup
// can only be left by unlocking the key sight.

class AppInfo;
class LocalizationService;

class PopupKeySightSceneRoot final : public PopupSceneRoot {
 public:
  void Fields(FieldVisitor& f) override;

  Handle<Text> title, description, starsLabel;
  Handle<ClickButton> button, debugButton;
  ControlSprites unlockSprites, okSprites;  // the two looks of `button`
  Handle<Object> rays;
  Asset<Clip> unlockableIntro, lockedIntro;
};

class PopupKeySightSceneController final : public PopupSceneController<PopupKeySightSceneRoot> {
 public:
  void Inject(Injector& i) override;

  // Ends when the popup is hidden again. The result is empty if nothing was unlocked. An unlock is saved as
  // soon as the button is pressed.
  Task<std::optional<UnlockKeySightResult>> ShowAndAwait(const KeySightConfig* config);
  using PopupBehaviour::ShowAndAwait;

 private:
  void Prepare(const KeySightConfig& config);
  Tween OpenAnimation() override;
  void AddListeners() override;
  void Unlock();

  Container* container = nullptr;
  LocalizationService* localizationService = nullptr;
  MapStateService* mapStateService = nullptr;
  AppInfo* appInfo = nullptr;

  const KeySightConfig* keySight = nullptr;
  bool meetsRequirements = false;
  std::optional<UnlockKeySightResult> unlocked;
};

}  // namespace Vexo::Pimlo
