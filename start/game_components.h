#pragma once

namespace Vexo::Pimlo {

// Makes all components of the game known to documents. Every program that loads authored scenes calls it
// first.
void RegisterGameComponents();

}  // namespace Vexo::Pimlo
