/*
 * Decides at compile time which virtual call of a FieldVisitor a value ends in. Visit first
 * settles whether a writer may leave the field out, then takes the first type test that fits.
 * Numbers and texts go to the visitor directly or through a wide integer; lists, maps, records and
 * values with their own text are wrapped in a slot on the stack, through which the visitor calls
 * back. Those callbacks enter Visit again for nested values. A slot only refers to its value, so
 * it must not be kept after the call.
 */
#pragma once

// How FieldVisitor sorts types into its calls. Included by fields.h only.

#include <utility>

#include "platform/base/text.h"
#include "platform/record/fields.h"

namespace Vexo::Detail {

template <class T>
concept IsEnumeration = Vexo::Enumeration<T>;

template <class T>
inline constexpr bool isOptional = false;
template <class T>
inline constexpr bool isOptional<std::optional<T>> = true;

template <class T>
inline constexpr bool isSharedPointer = false;
template <class T>
inline constexpr bool isSharedPointer<std::shared_ptr<T>> = true;

// OrderedMap is recognised by its Entry, the standard maps by their mapped_type.
template <class T>
concept IsMap = requires {
  typename T::Entry;
}
|| requires { typename T::mapped_type; };

template <class T>
concept IsStableList = requires(T& list) {
  list.Add({});
};

// The null pointer only carries the type, so that overload lookup finds the DescribeFamily
// declared beside the record.
template <class T>
concept HasFamily = requires(const T* none) {
  DescribeFamily(none);
};

// Tells whether the value is its type's zero, which is left out when writing. Lists, maps, records and texts
// have no zero and are always written.
template <class T>
bool IsZero(const T& value) {
  // An optional that holds 0 is not zero here; only an unset one is.
  if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T>)
    return value == T{};
  else if constexpr (isOptional<T> || isSharedPointer<T>)
    return !value;
  else if constexpr (std::is_same_v<T, DateTime>)
    return !value.IsSet();
  else if constexpr (std::is_same_v<T, Cell>)
    return value == T{};
  else
    return false;
}

// Whether reading, which starts from the fresh value and only ever adds to it, could not give this value.
template <class T>
bool CannotBeReadBack(const T& value, const T& fresh) {
  // If a fresh optional holds 5 and this one is unset, the key would be absent and reading would
  // give 5 again. A list or map that is not empty when fresh is refused whatever it holds now,
  // since read elements would be added to the initial ones.
  if constexpr (isOptional<T> || isSharedPointer<T> || std::is_same_v<T, EnumValue>)
    return !value && fresh;
  else if constexpr (!std::is_same_v<T, std::string> && !IsRecord<T> && requires { fresh.begin(); })
    return fresh.begin() != fresh.end();
  else
    return false;
}

template <class T>
class ListOf final : public ListSlot {
 public:
  explicit ListOf(T& list) : list(list) {}

  std::size_t Count() const override {
    if constexpr (IsStableList<T>)
      return list.Count();
    else
      return list.size();
  }
  void VisitElement(FieldVisitor& f, std::size_t index) override { f.Element(list[index]); }
  void VisitNew(FieldVisitor& f) override {
    if constexpr (IsStableList<T>) {
      // The element is visited at its final address, so it has to be added first and taken out
      // again on an error.
      list.Add();
      try {
        f.Element(list.Last());
      } catch (...) {
        list.RemoveAt(list.Count() - 1);
        throw;
      }
    } else {
      // Here the element is filled apart from the list, so an error leaves the list as it was.
      typename T::value_type element{};
      f.Element(element);
      list.push_back(std::move(element));
    }
  }
  void Clear() override { list = T(); }

 private:
  T& list;
};

template <class Key>
std::string MapKeyText(const Key& key) {
  if constexpr (std::is_same_v<Key, std::string>)
    return key;
  else if constexpr (IsEnumeration<Key>)
    return NameOf(key);
  else
    return std::to_string(key);
}

template <class Key>
std::optional<Key> MapKey(std::string_view text) {
  if constexpr (std::is_same_v<Key, std::string>) {
    return std::string(text);
  } else if constexpr (IsEnumeration<Key>) {
    // Keys are read by name only, so that an unknown key never becomes the value 0.
    const EnumMember* member = TableOf<Key>().Find(text);
    if (!member) return std::nullopt;
    return static_cast<Key>(member->value);
  } else {
    const std::optional<std::int64_t> number = ParseWhole(text);
    // The range is checked before the cast: "300" as an 8-bit unsigned key is refused, where a
    // cast would turn it into 44.
    if (!number || !std::in_range<Key>(*number)) return std::nullopt;
    return static_cast<Key>(*number);
  }
}

template <class T>
class MapOf final : public MapSlot {
 public:
  explicit MapOf(T& map) : map(map) {}

  std::size_t Count() const override {
    // Counted through the iterators because OrderedMap has no size().
    return static_cast<std::size_t>(std::distance(map.begin(), map.end()));
  }
  std::string KeyText(std::size_t index) const override { return MapKeyText(At(index)->first); }
  void VisitValue(FieldVisitor& f, std::size_t index) override { f.Element(At(index)->second); }
  bool VisitKey(FieldVisitor& f, std::string_view text) override {
    using Key = std::remove_const_t<decltype(map.begin()->first)>;
    const std::optional<Key> key = MapKey<Key>(text);
    if (!key) return false;
    // Creates the value if the key is new; a key that is already there has its value visited in
    // place. Unlike a new list element, the entry stays if the visitor throws.
    f.Element(map[*key]);
    return true;
  }

 private:
  // The index counts in iteration order. For node-based maps this walks from the beginning on each
  // call.
  auto At(std::size_t index) const { return std::next(map.begin(), static_cast<std::ptrdiff_t>(index)); }

  T& map;
};

template <class T>
class RecordOf final : public RecordSlot {
 public:
  explicit RecordOf(T& record) : record(record) {}

  void VisitFields(FieldVisitor& f) override {
    if constexpr (MemberRecord<T>)
      record.Fields(f);
    else
      Fields(f, record);
  }
  void AfterRead() override {
    if constexpr (requires { record.AfterRead(); }) record.AfterRead();
  }
  void BeforeWrite() override {
    if constexpr (requires { record.BeforeWrite(); }) record.BeforeWrite();
  }
  std::span<const std::byte> Bytes() const override {
    return {reinterpret_cast<const std::byte*>(&record), sizeof(T)};
  }
  const void* Fresh() const override {
    // A polymorphic record may really be of a derived type, for which a fresh T would be the wrong
    // comparison. The static one is built once per type and shared.
    if constexpr (std::is_default_constructible_v<T> && !std::is_polymorphic_v<T>) {
      static const T fresh = T();
      return &fresh;
    } else {
      return nullptr;
    }
  }

 private:
  T& record;
};

template <class T>
class OwnTextOf final : public OwnTextSlot {
 public:
  OwnTextOf(T& value, const TextForm<T>& form) : value(value), form(form) {}

  std::string Text() const override { return form.write(value); }
  bool SetText(std::string_view text) override { return form.read(text, value); }

 private:
  T& value;
  // Often a temporary of the caller, so the slot may only live as long as the visit.
  const TextForm<T>& form;
};

// These convert dates, versions and single characters to and from text.
template <class T>
std::string ValueText(const T& value) {
  return value.Text();
}
inline std::string CharacterText(const char& letter) { return std::string(1, letter); }

template <class T>
bool ReadValueText(std::string_view text, T& value) {
  const std::optional<T> read = T::Parse(text);
  // Assigned only after a successful parse, so a bad text leaves the old value.
  if (read) value = *read;
  return read.has_value();
}
inline bool ReadCharacter(std::string_view text, char& letter) {
  // Exactly one byte: an empty text or a character of several UTF-8 bytes is refused.
  if (text.size() != 1) return false;
  letter = text[0];
  return true;
}

// The stored form of an EnumValue: {"Type":"PowerUp","Value":"Hammer"}. An empty one is {}, and reading that
// leaves the current value.
struct BoxedForm {
  // This reference makes the form impossible to default-construct, so RecordOf::Fresh returns null
  // for it.
  EnumValue& boxed;
  std::optional<std::string> type{}, value{};

  void Fields(FieldVisitor& f);
  void AfterRead();
};

}  // namespace Vexo::Detail

namespace Vexo {

template <class T>
void FieldVisitor::VisitOwnText(const Field& field, T& value, const TextForm<T>& form) {
  Detail::OwnTextOf<T> slot(value, form);
  OwnText(field, slot);
}

template <class T>
void FieldVisitor::Visit(Field field, T& value) {
  const T* fresh = static_cast<const T*>(field.fresh);
  if (fresh && Detail::CannotBeReadBack(value, *fresh))
    Fail("\"" + std::string(field.name) + "\" would not read back, since it is not empty in a fresh record");
  // A Declared option has already decided this. Otherwise both values must be zero: 0 with a fresh
  // 0 is left out, but 0 with a fresh 3 is written, since an absent key would mean 3.
  if (!field.hasDeclared) field.isDefault = fresh && Detail::IsZero(value) && Detail::IsZero(*fresh);
  if (field.always) field.isDefault = false;

  // The order of the tests matters: bool and char are integral types too, and must be caught
  // before the integer branch.
  if constexpr (std::is_same_v<T, bool>) {
    Truth(field, value);
  } else if constexpr (std::is_same_v<T, char>) {
    VisitOwnText(field, value, TextForm<char>(&Detail::CharacterText, &Detail::ReadCharacter));
  } else if constexpr (std::is_floating_point_v<T>) {
    Fraction(field, value);
  } else if constexpr (std::is_integral_v<T>) {
    std::int64_t wide = static_cast<std::int64_t>(value);
    Whole(field, wide);
    // Checked before narrowing, so the field keeps its old value when the visitor fails.
    if (!std::in_range<T>(wide)) Fail(std::to_string(wide) + " is out of range");
    value = static_cast<T>(wide);
  } else if constexpr (Detail::IsEnumeration<T>) {
    std::int64_t wide = static_cast<std::int64_t>(value);
    Enumeration(field, TableOf<T>(), wide);
    value = static_cast<T>(wide);
  } else if constexpr (std::is_same_v<T, std::string>) {
    Text(field, value);
  } else if constexpr (IsReference<T>) {
    VisitReference(*this, field, value);
  } else if constexpr (Detail::isOptional<T>) {
    if (!Present(field, value.has_value())) return;
    if (!value) value.emplace();
    // A set optional must be written even if it holds 0, or it would read back as unset.
    field.hasDeclared = field.always = true;
    field.fresh = fresh && *fresh ? &**fresh : nullptr;
    Visit(field, *value);
  } else if constexpr (Detail::isSharedPointer<T>) {
    using Record = typename T::element_type;
    if constexpr (Detail::HasFamily<Record>) {
      auto slot = DescribeFamily(static_cast<const Record*>(nullptr)).SlotFor(value);
      Family(field, slot);
    } else {
      if (!Present(field, value != nullptr)) return;
      // An existing record is filled in place, so whoever shares the pointer sees the new values.
      if (!value) value = std::make_shared<Record>();
      field.always = true;
      field.fresh = fresh ? fresh->get() : nullptr;
      Visit(field, *value);
    }
  } else if constexpr (std::is_same_v<T, DateTime> || std::is_same_v<T, Version>) {
    VisitOwnText(field, value, TextForm<T>(&Detail::ValueText<T>, &Detail::ReadValueText<T>));
  } else if constexpr (std::is_same_v<T, Vec2> || std::is_same_v<T, Vec3> || std::is_same_v<T, Colour> ||
                       std::is_same_v<T, Rect> || HasOnlyNumbers<T>) {
    // The memory is viewed as an array of floats, so three floats give a span of 3. This checks
    // the size alone; the type itself must hold nothing but floats.
    static_assert(sizeof(T) % sizeof(float) == 0);
    Numbers(field, {reinterpret_cast<float*>(&value), sizeof(T) / sizeof(float)});
  } else if constexpr (std::is_same_v<T, Curve> || std::is_same_v<T, Gradient>) {
    // Filling starts from an empty list, so the keys that are read replace the present ones
    // instead of joining them.
    auto keys = Fills() ? std::remove_cvref_t<decltype(value.Keys())>{} : value.Keys();
    Detail::ListOf<decltype(keys)> slot(keys);
    List(field, slot);
    // With no keys read, the present curve or gradient stays.
    if (Fills() && !keys.empty()) value = T(std::move(keys));
  } else if constexpr (std::is_same_v<T, EnumValue>) {
    Detail::BoxedForm form{value};
    // The pointer is to a fresh EnumValue, and the nested Visit would cast it to a BoxedForm.
    field.fresh = nullptr;
    Visit(field, form);
  } else if constexpr (IsRecord<T>) {
    Detail::RecordOf<T> slot(value);
    Record(field, slot);
  } else if constexpr (Detail::IsMap<T>) {
    Detail::MapOf<T> slot(value);
    Map(field, slot);
  } else {
    // Whatever fits no test above is taken for a list and must offer what ListOf uses.
    Detail::ListOf<T> slot(value);
    List(field, slot);
  }
}

}  // namespace Vexo
