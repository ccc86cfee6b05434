#include "ui/widgets/notification_display.h"

#include "ui/motion/animations.h"

namespace Vexo::Pimlo {

void NotificationDisplay::Fields(FieldVisitor& f) { f.Each(NAMED(label, shakeRotation)); }

void NotificationDisplay::Show(int amount) {
  label->SetText(amount == 0 ? "!" : std::to_string(amount));
  if (!Owner().IsActiveSelf()) {
    showTween.Kill();
    Owner().SetActive(true);
    showTween = DoShow(this, 0.2f);
  }
  if (amount != 0)
    StopShake();
  else if (!shakeTween.Active())
    PlayShakeTween();
}

void NotificationDisplay::Hide() {
  showTween.Kill();
  StopShake();
  Owner().SetActive(false);
}

void NotificationDisplay::PlayShakeTween() {
  shakeTween = ShakeAngles(label, shakeRotation, 1.5f).Loops(endless, Loop::YoYo).Ease(Ease::InOutSine);
}

void NotificationDisplay::StopShake() {
  shakeTween.Kill();
  label->Owner().SetLocalAngles({});
}

}  // namespace Vexo::Pimlo
