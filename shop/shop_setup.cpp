#include "shop/shop_setup.h"

#include "platform/inject/injector.h"
#include "platform/scene/component.h"

namespace Vexo::Pimlo {

void BindShopServices(Platform::Container&) {}

void RegisterShopComponents() {}

}  // namespace Vexo::Pimlo
