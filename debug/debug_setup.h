#pragma once

#include "platform/inject/forward.h"

namespace Vexo::Pimlo {

// Binds the long-lived services of the debug tools.
void BindDebugServices(Container& container);
// Makes the components of the debug tools known to documents.
void RegisterDebugComponents();

}  // namespace Vexo::Pimlo
