#include "platform/base/enumeration.h"

#include <algorithm>

#include "platform/base/error.h"
#include "platform/base/text.h"

namespace Vexo {

EnumTable::EnumTable(std::string_view typeName, std::string_view key, unsigned style,
                     std::string_view declaration)
    : typeName(typeName), key(key), styles(style) {
  std::int64_t next = 0;
  for (std::string_view part : Split(declaration, ',')) {
    const std::size_t equals = part.find('=');
    if (equals != std::string_view::npos) {
      const std::optional<std::int64_t> value = ParseWhole(Trim(part.substr(equals + 1)));
      if (!value) throw Error(this->typeName + ": write the value as a plain number: " + std::string(part));
      next = *value;
    }
    const std::string_view name = Trim(part.substr(0, equals));
    if (!name.empty()) members.push_back({std::string(name), next++});
  }
}

const EnumMember* EnumTable::Find(std::string_view name) const {
  const auto found =
      std::find_if(members.begin(), members.end(), [&](const EnumMember& m) { return m.name == name; });
  return found == members.end() ? nullptr : &*found;
}

std::string EnumTable::NameOf(std::int64_t value) const {
  for (const EnumMember& member : members)
    if (member.value == value) return member.name;
  if (!Is(Flags) || value == 0) return std::to_string(value);

  // The largest members are tried first, as a combination may have its own name. The text lists them rising.
  std::vector<const EnumMember*> rising;
  for (const EnumMember& member : members) rising.push_back(&member);
  std::stable_sort(rising.begin(), rising.end(),
                   [](const EnumMember* a, const EnumMember* b) { return a->value < b->value; });
  std::int64_t rest = value;
  std::string names;
  for (auto it = rising.rbegin(); it != rising.rend(); ++it) {
    const std::int64_t bits = (*it)->value;
    if (bits == 0 || (rest & bits) != bits) continue;
    rest &= ~bits;
    names = names.empty() ? (*it)->name : (*it)->name + ", " + names;
  }
  return rest == 0 ? names : std::to_string(value);
}

std::optional<std::int64_t> EnumTable::ValueOf(std::string_view text) const {
  std::int64_t value = 0;
  for (std::string_view part : Split(text, ',')) {
    part = Trim(part);
    const EnumMember* member = Find(part);
    if (!member) {
      const auto found = std::find_if(members.begin(), members.end(),
                                      [&](const EnumMember& m) { return EqualIgnoringCase(m.name, part); });
      if (found != members.end()) member = &*found;
    }
    const std::optional<std::int64_t> bits = member ? member->value : ParseWhole(part);
    if (!bits) return std::nullopt;
    value |= *bits;
  }
  return value;
}

std::strong_ordering EnumValue::operator<=>(const EnumValue& other) const {
  if (type == other.type) return value <=> other.value;
  if (!type || !other.type) return (type != nullptr) <=> (other.type != nullptr);
  const int names = type->TypeName().compare(other.type->TypeName());
  if (names != 0) return names <=> 0;
  return type <=> other.type;
}

static std::vector<const EnumTable*>& KeyedEnumerations() {
  static std::vector<const EnumTable*> tables;
  return tables;
}

void RegisterKeyedEnumerations(std::initializer_list<const EnumTable*> tables) {
  std::vector<const EnumTable*>& known = KeyedEnumerations();
  for (const EnumTable* table : tables) {
    const EnumTable* present = FindKeyedEnumeration(table->Key());
    if (present == table) continue;
    if (present) throw Error("Two enumerations have the key " + table->Key());
    known.push_back(table);
  }
}

const EnumTable* FindKeyedEnumeration(std::string_view key) {
  for (const EnumTable* table : KeyedEnumerations())
    if (table->Key() == key) return table;
  return nullptr;
}

}  // namespace Vexo
