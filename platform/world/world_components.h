#pragma once

namespace Vexo {

// Makes the components of the world known to documents.
void RegisterWorldComponents();

}  // namespace Vexo
