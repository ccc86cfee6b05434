/*
 * Hands each field of an input event to a visitor under a one-letter key.
 */
#include "engine/entities/input_event.h"

#include "platform/record/fields.h"

namespace Vexo::Dedoduva {

void DedoduvaInputEvent::Fields(FieldVisitor& f) {
  f("i", inputType, Declared(InputEventType::Selection));
  f("p", position);
  f("d", direction);
  f("v", value);
  f("b", turnsBonuses);
}

}  // namespace Vexo::Dedoduva
