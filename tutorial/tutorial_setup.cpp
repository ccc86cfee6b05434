#include "tutorial/tutorial_setup.h"

#include "platform/inject/injector.h"
#include "platform/scene/component.h"

namespace Vexo::Pimlo {

void BindTutorialServices(Platform::Container&) {}

void RegisterTutorialComponents() {}

}  // namespace Vexo::Pimlo
