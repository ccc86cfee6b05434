#pragma once

namespace Vexo::Platform {
class Container;
}

namespace Vexo::Pimlo {

// Binds the long-lived services of the saved game.
void BindStateServices(Platform::Container& container);
// Makes the components of the saved game known to documents.
void RegisterStateComponents();

}  // namespace Vexo::Pimlo
