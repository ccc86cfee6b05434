#pragma once

#include "app/core/command.h"

namespace Vexo::Pimlo {

// Makes the device a new player's: signs out, forgets all that is stored, and restarts. The game in the cloud
// stays, for a login that leads to it.
class ClearAccountCommand final : public Command {
 public:
  void Inject(Platform::Injector& i) override { i(container); }

 private:
  void ExecuteInternal() override;

  Platform::Container* container = nullptr;
};

}  // namespace Vexo::Pimlo
