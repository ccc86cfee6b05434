#pragma once

namespace Vexo::Platform {
class Container;
}

namespace Vexo::Pimlo {

// Attaches the player's level, location, coins and stars to the next question to the help desk.
void DescribeProgressToSupport(Platform::Container& container);

}  // namespace Vexo::Pimlo
