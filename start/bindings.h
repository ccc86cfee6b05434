#pragma once

#include "app/core/command.h"

namespace Vexo::Pimlo {

// Every long-lived service of the game, one of each for a run.
class BindDependenciesCommand final : public Command {
 public:
  void Inject(Platform::Injector& i) override { i(container); }

 protected:
  void ExecuteInternal() override;

 private:
  Platform::Container* container = nullptr;
};

}  // namespace Vexo::Pimlo
