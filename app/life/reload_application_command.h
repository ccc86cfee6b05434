#pragma once

#include <functional>
#include <vector>

#include "app/core/command.h"

namespace Vexo::Pimlo {

// What a restart has to put right before the run ends, in this order: whatever holds listeners or has last
// words to say. The start-up fills it.
class RestartDisposals {
 public:
  void Add(std::function<void()> disposal) { disposals.push_back(std::move(disposal)); }
  void Run() const {
    for (const std::function<void()>& disposal : disposals) disposal();
  }

 private:
  std::vector<std::function<void()>> disposals;
};

// Restarts the game without leaving the process, as must happen whenever the player's saved game is replaced:
// all services hold on to parts of it. The new run begins when the present frame is over.
class ReloadApplicationCommand final : public Command {
 public:
  void Inject(Platform::Injector& i) override { i(container); }

 protected:
  void ExecuteInternal() override;

 private:
  Platform::Container* container = nullptr;
};

}  // namespace Vexo::Pimlo
