#include "platform/base/per_process.h"

namespace Vexo {

static PerProcessValue*& First() {
  static PerProcessValue* first = nullptr;
  return first;
}

PerProcessValue::PerProcessValue() : next(First()) { First() = this; }

void PerProcessValue::ResetAll() {
  for (PerProcessValue* value = First(); value; value = value->next) value->Reset();
}

}  // namespace Vexo
