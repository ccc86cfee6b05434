#pragma once

#include "platform/inject/forward.h"

namespace Vexo::Pimlo {

// Binds the long-lived services of the framework.
void BindAppServices(Container& container);

}  // namespace Vexo::Pimlo
