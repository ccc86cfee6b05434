#pragma once

// Names the types of this folder, for headers that only point to them.

namespace Vexo {

class Container;

}  // namespace Vexo
