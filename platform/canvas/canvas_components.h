#pragma once

namespace Vexo::Platform {

// Makes the components of canvases known to documents.
void RegisterCanvasComponents();

}  // namespace Vexo::Platform
