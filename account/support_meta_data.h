#pragma once

namespace Vexo::Platform {
class Container;
}

namespace Vexo::Pimlo {

// Lets the help desk see the player's level, location, coins and stars beside the next question.
void DescribeProgressToSupport(Platform::Container& container);

}  // namespace Vexo::Pimlo
