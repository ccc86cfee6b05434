#pragma once

namespace Vexo::Pimlo {

// Makes the components of the puzzle known to documents.
void RegisterPuzzleComponents();

}  // namespace Vexo::Pimlo
