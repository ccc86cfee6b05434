#pragma once

#include <string>

#include "app/notifications/notification_service.h"

namespace Vexo::Pimlo {

// A badge without a screen. It shows its count, or "hidden".
struct FakeBadge final : INotificationDisplay, HandleTarget {
  void Show(int count) override { shown = std::to_string(count); }
  void Hide() override { shown = "hidden"; }

  std::string shown;
};

}  // namespace Vexo::Pimlo
