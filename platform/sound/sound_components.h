#pragma once

namespace Vexo::Platform {

// Makes the sound components known to documents.
void RegisterSoundComponents();

}  // namespace Vexo::Platform
