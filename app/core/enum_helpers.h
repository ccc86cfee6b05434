#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "platform/base/enumeration.h"
#include "platform/base/text.h"

namespace Vexo::Pimlo {

// Helpers for the enumerations that are declared with ENUMERATION.

// Steps `add` members forwards or backwards, in the order of declaration. Any step past the end gives the
// first member, and any step before the beginning gives the last.
template <Enumeration E>
E AddEnumValue(E value, int add) {
  const std::vector<EnumMember>& members = TableOf<E>().Members();
  const auto present = std::find_if(members.begin(), members.end(), [&](const EnumMember& member) {
    return member.value == static_cast<std::int64_t>(value);
  });
  const int count = static_cast<int>(members.size());
  const int index = static_cast<int>(present - members.begin()) + add;
  const int stepped = index < 0 ? count - 1 : index < count ? index : 0;
  return static_cast<E>(members[static_cast<std::size_t>(stepped)].value);
}

// Returns the members in ascending order, without the negative ones, which stand for "none".
template <Enumeration E>
std::vector<E> GetPositiveValues() {
  std::vector<E> values;
  for (const EnumMember& member : TableOf<E>().Members())
    if (member.value >= 0) values.push_back(static_cast<E>(member.value));
  std::sort(values.begin(), values.end());
  return values;
}

// Returns the key of the value's text. BoosterType::Placement gives "Booster_Placement".
inline std::string ToTextKey(const EnumValue& value) {
  return ReplaceAll(value.Type()->TypeName(), "Type", "") + "_" + value.Name();
}

}  // namespace Vexo::Pimlo
