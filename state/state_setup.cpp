#include "state/state_setup.h"

#include "platform/inject/injector.h"
#include "platform/scene/component.h"

namespace Vexo::Pimlo {

void BindStateServices(Platform::Container&) {}

void RegisterStateComponents() {}

}  // namespace Vexo::Pimlo
