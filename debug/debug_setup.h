#pragma once

namespace Vexo::Platform {
class Container;
}

namespace Vexo::Pimlo {

// Binds the long-lived services of the debug tools.
void BindDebugServices(Platform::Container& container);
// Makes the components of the debug tools known to documents.
void RegisterDebugComponents();

}  // namespace Vexo::Pimlo
