#pragma once

#include "app/notifications/notification_service.h"
#include "platform/canvas/text.h"
#include "platform/motion/tween.h"

namespace Vexo::Pimlo {

// The badge on a button that tells how many things wait behind it. When they cannot be counted, it shows a
// shaking "!". It is authored as `widgets/notification_badge`.
class NotificationDisplay final : public Component, public INotificationDisplay {
 public:
  void Fields(FieldVisitor& f) override;

  // A hidden badge pops in; one that is shown only changes its label.
  void Show(int amount) override;
  void Hide() override;

 private:
  void PlayShakeTween();
  void StopShake();

  Handle<Text> label;
  Vec3 shakeRotation{0, 0, 25};  // in degrees
  Tween showTween, shakeTween;
};

}  // namespace Vexo::Pimlo
