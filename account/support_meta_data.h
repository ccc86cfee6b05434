#pragma once

#include "platform/inject/forward.h"

namespace Vexo::Pimlo {

// Attaches the player's level, location, coins and stars to the next question to the help desk.
void DescribeProgressToSupport(Container& container);

}  // namespace Vexo::Pimlo
