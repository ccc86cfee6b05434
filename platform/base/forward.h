#pragma once

// Names the types of this folder, for headers that only point to them.

namespace Vexo {

struct ErrorText;

}  // namespace Vexo
