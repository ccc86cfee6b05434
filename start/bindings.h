#pragma once

#include "start/startup_step.h"

namespace Vexo::Pimlo {

// Binds every long-lived service of the game. A run has one of each.
class BindDependenciesCommand final : public StartupStep<Command> {
  void ExecuteInternal() override;
};

}  // namespace Vexo::Pimlo
