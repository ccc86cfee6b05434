#include "map/map_setup.h"

#include "platform/inject/injector.h"
#include "platform/scene/component.h"

namespace Vexo::Pimlo {

void BindMapServices(Platform::Container&) {}

void RegisterMapComponents() {}

}  // namespace Vexo::Pimlo
