#pragma once

#include "platform/async/lifetime.h"
#include "platform/motion/clip.h"
#include "ui/widgets/click_button.h"

namespace Vexo::Pimlo {

class AppInfo;
class LevelListButtonView;
class LocalizationService;

// LevelListButtonController is the base class of all buttons of the level strip. They appear and disappear,
// grow when they get the focus, and may be locked. The controller owns its view, and destroys it.
class LevelListButtonController {
 public:
  virtual ~LevelListButtonController() = default;
  virtual void Inject(Injector& i) { i(soundService, localizationService, appInfo); }

  LevelListButtonView& View() const { return *baseView; }
  // True only once the button has grown to its full size.
  bool IsFocused() const { return isFocused; }
  void SetButtonLocked(bool locked);
  void SetFocused(bool focused);
  Tween PlayFocusAnimation(bool focused);
  // Lets the button pop up or shrink away after the delay.
  void SetVisible(bool isVisible, float delay);

  // Is called for a tap on the button while it has the focus.
  virtual void ExecuteButtonAction() = 0;
  // These two are called in this order when a win has brought the player to this button. The input gate is
  // closed during the animation.
  virtual Tween PlayButtonUnlockAnimation();
  // This step may wait for a tap. It returns true when it has shown the player a message.
  virtual Task<bool> CompleteUnlock() { co_return false; }

 protected:
  void Init(LevelListButtonView& buttonView);
  // Shows or hides the parts that a button has only in focus. The tween may be empty.
  virtual Tween ShowFocusDetails(bool focused) = 0;
  // Rattles the padlock. In debug mode it also shows the debug button, which ignores the lock.
  void Refuse();

  ISoundService* soundService = nullptr;
  LocalizationService* localizationService = nullptr;
  bool isLocked = false;
  // True for the button that the player should tap next. It gets a spotlight while it is unlocked and in
  // focus.
  bool isNextStep = false;

 private:
  Tween ChangeFocus(bool focused);
  void UpdateSpotlight();

  AppInfo* appInfo = nullptr;
  Handle<LevelListButtonView> baseView;
  bool isFocused = false;
  Tween focusAnimation, visibilityAnimation, refusal;

 protected:
  Lifetime lifetime;
};

// The templates of all three kinds of button are based on `map/strip_button`.
class LevelListButtonView : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  // Returns by which fraction of its normal size the button has grown. That is 0 without the focus.
  float Growth() const { return button->Owner().LocalScale().x / nonFocusScale - 1; }
  // Puts the button at this x within the strip, on a curve that sags in the middle of the screen.
  void UpdatePosition(float x, float screenWidth);

  Handle<ClickButton> button, debugButton;
  Handle<Text> text;
  Handle<Object> locked, unlocked, spotlight;
  Asset<Clip> buttonUnlockClip, refusalClip;
  float nonFocusScale = 1.5f, focusScale = 2.5f;
  float focusDuration = 0.4f;  // Growing and shrinking each take half of it.
  float curveStrength = 150;
};

}  // namespace Vexo::Pimlo
