#pragma once

#include "start/startup_step.h"

namespace Vexo::Pimlo {

// Every long-lived service of the game, one of each for a run.
class BindDependenciesCommand final : public StartupStep<Command> {
  void ExecuteInternal() override;
};

}  // namespace Vexo::Pimlo
