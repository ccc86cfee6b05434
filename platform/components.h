#pragma once

namespace Vexo {

// Makes all components of the platform known to documents.
void RegisterPlatformComponents();

}  // namespace Vexo
