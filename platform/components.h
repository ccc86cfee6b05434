#pragma once

namespace Vexo::Platform {

// Makes all components of the platform known to documents.
void RegisterPlatformComponents();

}  // namespace Vexo::Platform
