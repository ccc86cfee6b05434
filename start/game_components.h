#pragma once

namespace Vexo::Pimlo {

// Makes all components of the game known to documents, and to records the enumerations that are stored
// together with their type. Every program that loads authored scenes calls it first.
void RegisterGameComponents();

}  // namespace Vexo::Pimlo
