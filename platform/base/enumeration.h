#pragma once

#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

namespace Vexo {

// The macro ENUMERATION declares an enum together with a table of its names, so that its values can be read
// from JSON, written to it and logged.

// How an enumeration is stored in JSON and read back.
enum EnumStyle : unsigned {
  Plain = 0,     // written as its number; a name that does not exist is an error
  ByName = 1,    // written as its name
  Tolerant = 2,  // a name that does not exist reads as 0: an older build meets newer data
  Flags = 4,     // several members may be set: "Mechanical, Mental"
};

struct EnumMember {
  std::string name;
  std::int64_t value;
};

// The names and values of one enumeration, in the order in which they were declared.
class EnumTable {
 public:
  EnumTable(std::string_view typeName, std::string_view key, unsigned style, std::string_view declaration);

  const std::string& TypeName() const { return typeName; }
  // The name under which a value of this type may be stored together with its type; often empty.
  const std::string& Key() const { return key; }
  const std::vector<EnumMember>& Members() const { return members; }
  bool Is(EnumStyle style) const { return (styles & style) != 0; }

  // Returns "Mechanical", or "Mechanical, Mental" for flags, or the number when no name fits.
  std::string NameOf(std::int64_t value) const;
  // Parses a name as NameOf writes it, ignoring case, or a number.
  std::optional<std::int64_t> ValueOf(std::string_view text) const;
  // Finds a member by its exact spelling. Returns null if there is none.
  const EnumMember* Find(std::string_view name) const;

 private:
  std::string typeName;
  std::string key;
  unsigned styles;
  std::vector<EnumMember> members;
};

// Declares an enumeration and its table in one place. Values are plain numbers:
//   ENUMERATION(FaceColor, Plain, None = -1, Mechanical, Mental)
// KEYED_ENUMERATION also names the key of the type: see EnumValue.
#define KEYED_ENUMERATION(Type, key, style, ...)                   \
  enum class Type : int { __VA_ARGS__ };                           \
  inline const ::Vexo::EnumTable& DescribeEnumeration(Type) {      \
    using namespace ::Vexo; /* for the styles */                   \
    static const EnumTable table(#Type, key, style, #__VA_ARGS__); \
    return table;                                                  \
  }                                                                \
  static_assert(true)
#define ENUMERATION(Type, style, ...) KEYED_ENUMERATION(Type, "", style, __VA_ARGS__)

template <class E>
concept Enumeration = std::is_enum_v<E> && requires(E value) {
  DescribeEnumeration(value);
};

template <Enumeration E>
const EnumTable& TableOf() {
  return DescribeEnumeration(E{});
}

template <Enumeration E>
std::string NameOf(E value) {
  return TableOf<E>().NameOf(static_cast<std::int64_t>(value));
}

template <Enumeration E>
std::optional<E> ValueOf(std::string_view text) {
  const std::optional<std::int64_t> value = TableOf<E>().ValueOf(text);
  if (!value) return std::nullopt;
  return static_cast<E>(*value);
}

// A value of any enumeration that still knows its type, so that equal numbers of two types differ.
class EnumValue {
 public:
  EnumValue() = default;
  template <Enumeration E>
  EnumValue(E value) : type(&TableOf<E>()), value(static_cast<std::int64_t>(value)) {}
  EnumValue(const EnumTable& type, std::int64_t value) : type(&type), value(value) {}

  explicit operator bool() const { return type != nullptr; }
  const EnumTable* Type() const { return type; }
  std::int64_t Value() const { return value; }
  std::string Name() const { return type ? type->NameOf(value) : std::string(); }

  template <Enumeration E>
  bool Is() const {
    return type == &TableOf<E>();
  }
  template <Enumeration E>
  std::optional<E> As() const {
    if (!Is<E>()) return std::nullopt;
    return static_cast<E>(value);
  }

  bool operator==(const EnumValue& other) const { return type == other.type && value == other.value; }
  // Compares by type name and then by value, so that an EnumValue can be the key of an ordered map.
  std::strong_ordering operator<=>(const EnumValue& other) const;

 private:
  const EnumTable* type = nullptr;
  std::int64_t value = 0;
};

// Registers enumerations that have a key. Each library calls this once at start for its own.
void RegisterKeyedEnumerations(std::initializer_list<const EnumTable*> tables);
const EnumTable* FindKeyedEnumeration(std::string_view key);

}  // namespace Vexo
