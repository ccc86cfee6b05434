#pragma once

#include "state/seams/tutorial_service.h"

namespace Vexo::Pimlo {

// A tutorial service that does nothing. A test derives from it to hear what the screens tell the tutorials.
class IdleTutorials : public ITutorialService {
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
