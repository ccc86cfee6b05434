#include "debug/debug_setup.h"

#include "platform/inject/injector.h"
#include "platform/scene/component.h"

namespace Vexo::Pimlo {

void BindDebugServices(Platform::Container&) {}

void RegisterDebugComponents() {}

}  // namespace Vexo::Pimlo
