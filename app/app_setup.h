#pragma once

namespace Vexo::Platform {
class Container;
}

namespace Vexo::Pimlo {

// Binds the long-lived services of the framework.
void BindAppServices(Platform::Container& container);

}  // namespace Vexo::Pimlo
