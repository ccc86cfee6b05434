#include "account/account_setup.h"

#include "platform/inject/injector.h"
#include "platform/scene/component.h"

namespace Vexo::Pimlo {

void BindAccountServices(Platform::Container&) {}

void RegisterAccountComponents() {}

}  // namespace Vexo::Pimlo
