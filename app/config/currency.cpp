#include "app/config/currency.h"

#include "platform/record/fields.h"

namespace Vexo::Pimlo {

void CurrencyResource::Fields(FieldVisitor& f) {
  f("Type", type);
  f("Amount", amount);
}

}  // namespace Vexo::Pimlo
