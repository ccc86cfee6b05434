#include "app/config/notes_ab_test.h"

#include "platform/base/per_process.h"

namespace Vexo::Pimlo {

static PerProcess<bool> isNotesABTestActive;

bool IsNotesABTestActive() { return *isNotesABTestActive; }

void SetNotesABTestActive(bool isActive) { *isNotesABTestActive = isActive; }

}  // namespace Vexo::Pimlo
