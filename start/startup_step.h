#pragma once

#include "app/core/command.h"

namespace Vexo::Pimlo {

// A step of the start-up that deals with many services, each once. It asks the container for them itself.
template <class KindOfCommand>
class StartupStep : public KindOfCommand {
 public:
  void Inject(Platform::Injector& i) override { i(container); }

 protected:
  Platform::Container* container = nullptr;
};

}  // namespace Vexo::Pimlo
