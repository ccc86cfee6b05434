#include "platform/services/system_sheets.h"

#include "platform/async/run.h"
#include "platform/inject/injector.h"

namespace Vexo {

SystemSheets& SystemSheets::Current() {
  Container& container = Run::Current().Get<Container>();
  if (!container.Has<SystemSheets>())
    throw NotFound("No system sheets are bound, and the call has no script");
  return *container.Get<SystemSheets>();
}

}  // namespace Vexo
