#pragma once

namespace Vexo {

// Makes the components that move things known to documents.
void RegisterMotionComponents();

}  // namespace Vexo
