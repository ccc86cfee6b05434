#pragma once

#include <cstdint>
#include <string>

#include "engine/entities/contexts.h"

namespace Vexo::Dedoduva {

// A number for everything on which the rest of an attempt depends: equal for a recording and its replay at
// every tick, whatever is shown meanwhile and however the program was built. What only looks need is left
// out.
std::uint64_t Digest(DedoduvaContext& context);

// The same state as text, a line for each entity, to find out where two attempts differ.
std::string DescribeState(DedoduvaContext& context);

}  // namespace Vexo::Dedoduva
