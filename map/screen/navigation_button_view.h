#pragma once

#include "platform/base/time.h"
#include "platform/motion/tween.h"
#include "platform/world/forward.h"
#include "ui/helpers/asset_library.h"
#include "ui/widgets/click_button.h"
#include "ui/widgets/notification_display.h"

namespace Vexo::Pimlo {

class LocalizationService;
class TimeService;

// NavigationButtonView is one button of the map's bottom bar. Its template is `map/navigation_button`. It is
// authored where it is shown, and hides twice as far away on the other side of its anchor.
class NavigationButtonView final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  void SetLock(bool isLocked);
  Tween PlayShow(bool isActive, float duration);
  // Animates the change from the locked look to the unlocked one.
  Tween PlayUnlockAnimation();
  void Highlight(bool highlight);

  Handle<ClickButton> button;
  Handle<NotificationDisplay> notificationDisplay;

 private:
  void Created() override { shownPosition = Owner().AnchoredPosition(); }
  void Disabled() override { Highlight(false); }

  Handle<Object> highlightParticleSystem;
  Handle<ParticleEffect> unlockParticle;
  bool hideWhenLocked = false;
  Side animationAnchor = Side::Bottom;  // where it slides out
  Vec2 shownPosition;
};

// A countdown on such a button. It hides itself when the time is up.
class MapTimerView final : public Component {
 public:
  void Fields(FieldVisitor& f) override;
  void Inject(Injector& i) override { i.Optional(localizationService, timeService); }

  // The time is in UTC. The icon is left out when the library has none of that name.
  void Init(DateTime newExpireTime, const std::string& iconSpriteName = {});

 private:
  void Update() override;

  LocalizationService* localizationService = nullptr;
  TimeService* timeService = nullptr;

  Handle<Text> text;
  Handle<Image> icon;
  Handle<Object> iconContainer;
  Asset<SpriteLibrary> iconSpriteLibrary;
  DateTime expireTime;
};

}  // namespace Vexo::Pimlo
