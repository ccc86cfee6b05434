#pragma once

namespace Vexo::Platform {
class Container;
}

namespace Vexo::Pimlo {

// Binds the long-lived services of the tutorials.
void BindTutorialServices(Platform::Container& container);
// Makes the components of the tutorials known to documents.
void RegisterTutorialComponents();

}  // namespace Vexo::Pimlo
