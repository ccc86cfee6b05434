#pragma once

namespace Vexo {

// Makes the sound components known to documents.
void RegisterSoundComponents();

}  // namespace Vexo
