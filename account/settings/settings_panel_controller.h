#pragma once

#include "platform/async/lifetime.h"
#include "platform/scene/forward.h"

namespace Vexo::Pimlo {

// ISettingsPanelController runs one of the two pages of the settings. It lives for one showing.
class ISettingsPanelController {
 public:
  virtual ~ISettingsPanelController() = default;
  virtual Object& Panel() const = 0;
  // The panel reacts to the player until `listeners` ends.
  virtual void AddListeners(Lifetime& listeners) = 0;
};

}  // namespace Vexo::Pimlo
