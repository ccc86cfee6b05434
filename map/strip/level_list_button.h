#pragma once

#include "platform/async/lifetime.h"
#include "platform/motion/clip.h"
#include "ui/widgets/click_button.h"

namespace Vexo::Pimlo {

class AppInfo;
class LevelListButtonView;
class LocalizationService;

// What all buttons of the level strip share: they come and go, grow in focus, and may be locked. The
// controller owns its view, and destroys it.
class LevelListButtonController {
 public:
  virtual ~LevelListButtonController() = default;
  virtual void Inject(Platform::Injector& i) { i(soundService, localizationService, appInfo); }

  LevelListButtonView& View() const { return *baseView; }
  // True only once the button has grown to its full size.
  bool IsFocused() const { return isFocused; }
  void SetButtonLocked(bool locked);
  void SetFocused(bool focused);
  Platform::Tween PlayFocusAnimation(bool focused);
  // Pops up or shrinks away, after the delay.
  void SetVisible(bool isVisible, float delay);

  // For a tap on the button while it is in focus.
  virtual void ExecuteButtonAction() = 0;
  // A win has brought the player to this button. The animation comes first, while touches wait.
  virtual Platform::Tween PlayButtonUnlockAnimation();
  // May wait for a tap. The answer is true when the player has been told something.
  virtual Platform::Task<bool> CompleteUnlock() { co_return false; }

 protected:
  void Init(LevelListButtonView& buttonView);
  // Shows or hides what a button has only in focus. The tween may be none.
  virtual Platform::Tween ShowFocusDetails(bool focused) = 0;
  // The padlock rattles. In debug mode the debug button appears, which gets past it.
  void Refuse();

  ISoundService* soundService = nullptr;
  LocalizationService* localizationService = nullptr;
  bool isLocked = false;
  // The journey goes on here, so the button stands in the spotlight once it is open.
  bool isNextStep = false;

 private:
  Platform::Tween ChangeFocus(bool focused);
  void UpdateSpotlight();

  AppInfo* appInfo = nullptr;
  Platform::Handle<LevelListButtonView> baseView;
  bool isFocused = false;
  Platform::Tween focusAnimation, visibilityAnimation, refusal;

 protected:
  Platform::Lifetime lifetime;
};

// The templates of all three kinds of button are based on `map/strip_button`.
class LevelListButtonView : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override;

  // 0 without the focus. With it, this is the share of its own size by which the button has grown.
  float Growth() const { return button->Owner().LocalScale().x / nonFocusScale - 1; }
  // Puts it at this x within the strip, on a curve that sags in the middle of the screen.
  void UpdatePosition(float x, float screenWidth);

  Platform::Handle<ClickButton> button, debugButton;
  Platform::Handle<Platform::Text> text;
  Platform::Handle<Platform::Object> locked, unlocked, spotlight;
  Platform::Asset<Platform::Clip> buttonUnlockClip, refusalClip;
  float nonFocusScale = 1.5f, focusScale = 2.5f;
  float focusDuration = 0.4f;  // Growing and shrinking each take half of it.
  float curveStrength = 150;
};

}  // namespace Vexo::Pimlo
