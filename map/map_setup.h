#pragma once

#include "platform/inject/forward.h"

namespace Vexo::Pimlo {

// Binds the long-lived services of the map.
void BindMapServices(Container& container);
// Makes the components of the map known to documents.
void RegisterMapComponents();

}  // namespace Vexo::Pimlo
