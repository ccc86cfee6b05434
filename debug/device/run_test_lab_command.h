#pragma once

#include "app/core/command.h"

namespace Vexo::Pimlo {

class TestLabService;

// The step of the start-up that runs a farm's scenario, if there is one. Scenario 1 measures the start, 2
// takes a picture of every level, and 3 to 11 do that for one location each.
class RunTestLabCommand final : public CommandAsync {
 public:
  void Inject(Injector& i) override { i(container, testLabService); }

 private:
  Task<> ExecuteInternal() override;

  Container* container = nullptr;
  TestLabService* testLabService = nullptr;
};

}  // namespace Vexo::Pimlo
