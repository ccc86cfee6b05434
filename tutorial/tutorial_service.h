#pragma once

#include "state/seams/tutorial_service.h"

namespace Vexo::Pimlo {

// Runs the tutorials.
// PENDING(tutorials): no tutorial is registered yet, so none ever runs. The registry and the overlay go here.
class TutorialService final : public ITutorialService {
 public:
  void TriggerTutorial(const BaseTutorialInData&) override {}
  bool HasCurrentTutorial() const override { return false; }
  void AbortCurrentTutorial() override {}
  void SetHiddenCurrentTutorial(bool) override {}
  void ExecuteDedoduvaTick() override {}

 private:
  const BaseTutorialOutData* CurrentOutData() const override { return nullptr; }
};

}  // namespace Vexo::Pimlo
