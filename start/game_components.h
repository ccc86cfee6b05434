#pragma once

namespace Vexo::Pimlo {

// Registers all components of the game, and the enumerations that are stored together with their type. Every
// program that loads authored scenes calls it first.
void RegisterGameComponents();

}  // namespace Vexo::Pimlo
