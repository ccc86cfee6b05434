#pragma once

#include "platform/base/time.h"
#include "platform/motion/tween.h"
#include "ui/helpers/asset_library.h"
#include "ui/widgets/click_button.h"
#include "ui/widgets/notification_display.h"

namespace Vexo::Platform {
class ParticleEffect;
}

namespace Vexo::Pimlo {

class LocalizationService;
class TimeService;

// NavigationButtonView is one button of the map's bottom bar. Its template is `map/navigation_button`. It is
// authored where it is shown, and hides twice as far away on the other side of its anchor.
class NavigationButtonView final : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override;

  void SetLock(bool isLocked);
  Platform::Tween PlayShow(bool isActive, float duration);
  // Animates the change from the locked look to the unlocked one.
  Platform::Tween PlayUnlockAnimation();
  void Highlight(bool highlight);

  Platform::Handle<ClickButton> button;
  Platform::Handle<NotificationDisplay> notificationDisplay;

 private:
  void Created() override { shownPosition = Owner().AnchoredPosition(); }
  void Disabled() override { Highlight(false); }

  Platform::Handle<Platform::Object> highlightParticleSystem;
  Platform::Handle<Platform::ParticleEffect> unlockParticle;
  bool hideWhenLocked = false;
  Platform::Side animationAnchor = Platform::Side::Bottom;  // where it slides out
  Platform::Vec2 shownPosition;
};

// A countdown on such a button. It hides itself when the time is up.
class MapTimerView final : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override;
  void Inject(Platform::Injector& i) override { i.Optional(localizationService, timeService); }

  // The time is in UTC. The icon is left out when the library has none of that name.
  void Init(Platform::DateTime newExpireTime, const std::string& iconSpriteName = {});

 private:
  void Update() override;

  LocalizationService* localizationService = nullptr;
  TimeService* timeService = nullptr;

  Platform::Handle<Platform::Text> text;
  Platform::Handle<Platform::Image> icon;
  Platform::Handle<Platform::Object> iconContainer;
  Platform::Asset<SpriteLibrary> iconSpriteLibrary;
  Platform::DateTime expireTime;
};

}  // namespace Vexo::Pimlo
