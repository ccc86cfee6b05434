#pragma once

namespace Vexo {

// Makes the components of canvases known to documents.
void RegisterCanvasComponents();

}  // namespace Vexo
