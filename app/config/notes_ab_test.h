#pragma once

namespace Vexo::Pimlo {

// Whether the player takes part in the test "ZeroNotesTest": locations open without keys, and challenges give
// none. The start-up sets it; until then it is what the process's former run had, or false.
bool IsNotesABTestActive();
void SetNotesABTestActive(bool isActive);

}  // namespace Vexo::Pimlo
