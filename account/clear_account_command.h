#pragma once

#include "app/core/command.h"

namespace Vexo::Pimlo {

// ClearAccountCommand signs out, erases everything on the device, and restarts. The game in the cloud stays,
// and a linked login still leads to it.
class ClearAccountCommand final : public Command {
 public:
  void Inject(Injector& i) override { i(container); }

 private:
  void ExecuteInternal() override;

  Container* container = nullptr;
};

}  // namespace Vexo::Pimlo
