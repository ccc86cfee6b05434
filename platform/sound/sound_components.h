#pragma once

namespace Vexo::Platform {

// Makes the components that sound known to documents.
void RegisterSoundComponents();

}  // namespace Vexo::Platform
