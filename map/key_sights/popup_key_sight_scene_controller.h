#pragma once

#include <optional>

#include "platform/canvas/text.h"
#include "state/commands/unlock_key_sight_command.h"
#include "ui/popups/popup_scene_controller.h"

namespace Vexo::Pimlo {

class AppInfo;
class LocalizationService;

class PopupKeySightSceneRoot final : public PopupSceneRoot {
 public:
  void Fields(Platform::FieldVisitor& f) override;

  Platform::Handle<Platform::Text> title, description, starsLabel;
  Platform::Handle<ClickButton> button, debugButton;
  Platform::ControlSprites unlockSprites, okSprites;  // of the button
  Platform::Handle<Platform::Object> rays;
  Platform::Asset<Platform::Clip> unlockableIntro, lockedIntro;
};

// Tells how many stars a key sight needs. When the player has them, unlocking it is the only way out.
class PopupKeySightSceneController final : public PopupSceneController<PopupKeySightSceneRoot> {
 public:
  void Inject(Platform::Injector& i) override;

  // Ends when the popup is hidden again, with none if nothing was unlocked. An unlock is saved before that.
  Platform::Task<std::optional<UnlockKeySightResult>> ShowAndAwait(const KeySightConfig* config);
  using PopupBehaviour::ShowAndAwait;

 private:
  void Prepare(const KeySightConfig& config);
  Platform::Tween OpenAnimation() override;
  void AddListeners() override;
  void Unlock();

  Platform::Container* container = nullptr;
  LocalizationService* localizationService = nullptr;
  MapStateService* mapStateService = nullptr;
  AppInfo* appInfo = nullptr;

  const KeySightConfig* keySight = nullptr;
  bool meetsRequirements = false;
  std::optional<UnlockKeySightResult> unlocked;
};

}  // namespace Vexo::Pimlo
