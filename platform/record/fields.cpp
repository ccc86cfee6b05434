/*
 * Lists the stored fields of cells and of curve and gradient keys, and converts a boxed
 * enumeration value to and from a pair of names. For the latter, Fields fills in the names before
 * they are written, and AfterRead looks them up once they are read.
 */
#include "platform/record/fields.h"

#include "platform/base/error.h"

namespace Vexo {

void Fields(FieldVisitor& f, Cell& cell) {
  f("x", cell.x, Always());
  f("y", cell.y, Always());
}

void Fields(FieldVisitor& f, CurveKey& key) {
  f("Time", key.time, Always());
  f("Value", key.value, Always());
  f("Smooth", key.smooth, Declared(true));
}

void Fields(FieldVisitor& f, GradientKey& key) {
  f("Time", key.time, Always());
  f("Colour", key.colour);
}

std::string_view FieldVisitor::CutName(std::string_view& names) {
  const std::size_t comma = names.find(',');
  const std::string_view name = names.substr(0, comma);
  // From "icon, amountLabel" the comma at 4 gives "icon"; 6 characters are then removed, which
  // leaves "amountLabel".
  names.remove_prefix(comma == std::string_view::npos ? names.size() : comma + 2);  // with the space after it
  return name;
}

namespace Detail {

void BoxedForm::Fields(FieldVisitor& f) {
  if (!f.Fills() && boxed) {
    type = boxed.Type()->Key();
    value = boxed.Name();
  }
  f("Type", type);
  f("Value", value);
}

void BoxedForm::AfterRead() {
  // With neither name the current value stays; with just one, the lookup still runs and ends in an
  // error unless both are known.
  if (!type && !value) return;
  const EnumTable* table = FindKeyedEnumeration(type.value_or(""));
  if (!table) throw Error("unknown enumeration \"" + type.value_or("") + "\"");
  const EnumMember* member = table->Find(value.value_or(""));
  if (!member) throw Error(table->TypeName() + " has no value \"" + value.value_or("") + "\"");
  boxed = {*table, member->value};
}

}  // namespace Detail
}  // namespace Vexo
