#pragma once

namespace Vexo::Platform {
class Container;
}

namespace Vexo::Pimlo {

// Binds the long-lived services of the map.
void BindMapServices(Platform::Container& container);
// Makes the components of the map known to documents.
void RegisterMapComponents();

}  // namespace Vexo::Pimlo
