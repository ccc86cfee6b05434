#pragma once

namespace Vexo::Platform {

// Makes the components that move things known to documents.
void RegisterMotionComponents();

}  // namespace Vexo::Platform
