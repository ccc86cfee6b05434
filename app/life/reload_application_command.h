#pragma once

#include <functional>
#include <vector>

#include "app/core/command.h"

namespace Vexo::Pimlo {

// ReloadApplicationCommand restarts the game without leaving the process.

// The functions that a restart calls before the run ends, in the order in which the start-up added them. They
// dispose the services that hold listeners or still have something to send.
class RestartDisposals {
 public:
  void Add(std::function<void()> disposal) { disposals.push_back(std::move(disposal)); }
  void Run() const {
    for (const std::function<void()>& disposal : disposals) disposal();
  }

 private:
  std::vector<std::function<void()>> disposals;
};

// The game must restart whenever the saved game is replaced, because all services keep references into it.
// The new run begins when the current frame is over.
class ReloadApplicationCommand final : public Command {
 public:
  void Inject(Injector& i) override { i(container); }

 protected:
  void ExecuteInternal() override;

 private:
  Container* container = nullptr;
};

}  // namespace Vexo::Pimlo
