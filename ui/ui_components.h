#pragma once

namespace Vexo::Pimlo {

// Makes the components of screens and popups known to documents.
void RegisterUiComponents();

}  // namespace Vexo::Pimlo
