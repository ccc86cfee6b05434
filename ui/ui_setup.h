#pragma once

namespace Vexo::Platform {
class Container;
}

namespace Vexo::Pimlo {

// Binds the long-lived services of screens and popups.
void BindUiServices(Platform::Container& container);
// Makes the components of screens and popups known to documents.
void RegisterUiComponents();

}  // namespace Vexo::Pimlo
