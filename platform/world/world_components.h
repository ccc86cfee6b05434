#pragma once

namespace Vexo::Platform {

// Makes the components of the world known to documents.
void RegisterWorldComponents();

}  // namespace Vexo::Platform
