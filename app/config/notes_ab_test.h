#pragma once

namespace Vexo::Pimlo {

// Tells whether the player takes part in the test "ZeroNotesTest", in which locations open without keys and
// challenges give none. The start-up sets it. Until then it has its value from before the restart, or is
// false.
bool IsNotesABTestActive();
void SetNotesABTestActive(bool isActive);

}  // namespace Vexo::Pimlo
