#pragma once

#include "platform/inject/forward.h"

namespace Vexo::Pimlo {

// Binds the long-lived services of the tutorials.
void BindTutorialServices(Container& container);
// Makes the components of the tutorials known to documents.
void RegisterTutorialComponents();

}  // namespace Vexo::Pimlo
