#pragma once

#include "platform/inject/forward.h"

namespace Vexo::Pimlo {

// Binds the long-lived services of screens and popups.
void BindUiServices(Container& container);
// Makes the components of screens and popups known to documents.
void RegisterUiComponents();

}  // namespace Vexo::Pimlo
