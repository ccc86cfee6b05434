#pragma once

namespace Vexo::Platform {
class Container;
}

namespace Vexo::Pimlo {

// Binds the long-lived services of the shop and the advertisements.
void BindShopServices(Platform::Container& container);
// Makes the components of the shop and the advertisements known to documents.
void RegisterShopComponents();

}  // namespace Vexo::Pimlo
