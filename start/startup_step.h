#pragma once

#include "app/core/command.h"

namespace Vexo::Pimlo {

// The base of a start-up step that calls many services once each. It gets them from the container instead of
// naming each as a member.
template <class KindOfCommand>
class StartupStep : public KindOfCommand {
 public:
  void Inject(Injector& i) override { i(container); }

 protected:
  Container* container = nullptr;
};

}  // namespace Vexo::Pimlo
