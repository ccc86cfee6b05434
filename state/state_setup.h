#pragma once

#include "platform/inject/forward.h"

namespace Vexo::Pimlo {

// Binds the long-lived services of the saved game.
void BindStateServices(Container& container);
// Makes the components of the saved game known to documents.
void RegisterStateComponents();

}  // namespace Vexo::Pimlo
