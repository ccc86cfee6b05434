#pragma once

#include "platform/inject/forward.h"

namespace Vexo::Pimlo {

// Binds the long-lived services of the settings and the linked accounts.
void BindAccountServices(Container& container);
// Makes the components of the settings and the linked accounts known to documents.
void RegisterAccountComponents();

}  // namespace Vexo::Pimlo
