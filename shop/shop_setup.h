#pragma once

#include "platform/inject/forward.h"

namespace Vexo::Pimlo {

// Binds the long-lived services of the shop and the advertisements.
void BindShopServices(Container& container);
// Makes the components of the shop and the advertisements known to documents.
void RegisterShopComponents();

}  // namespace Vexo::Pimlo
