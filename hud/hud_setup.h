#pragma once

namespace Vexo::Pimlo {

// Makes the components of the displays that screens share known to documents.
void RegisterHudComponents();

}  // namespace Vexo::Pimlo
