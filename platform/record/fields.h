#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "platform/base/curve.h"
#include "platform/base/enumeration.h"
#include "platform/base/time.h"
#include "platform/base/vector.h"
#include "platform/base/version.h"
#include "platform/record/containers.h"

namespace Vexo {

// A record lists its fields for a FieldVisitor, which reads, writes or copies them. To write a record, you
// only need the next comment and the options Declared, Always, DropBad, WrittenByName and TextForm.

class Content;
class FieldVisitor;
class Json;
class Object;

// A record names its fields once; reading, writing and copying all go through this one function:
//
//   struct StarsConfig {
//     int blasterAmount = 0;
//     void Fields(FieldVisitor& f) { f("BlasterAmount", blasterAmount); }
//   };
//
// Fields that are stored under the names of their members, as in scene documents, are listed without quotes:
//
//   void GoalView::Fields(FieldVisitor& f) { f.Each(NAMED(icon, amountLabel, checkMark)); }
//
// Types of the platform that can't have a member function have a free `Fields(FieldVisitor&, T&)`.
// A record may also have AfterRead(), called once it is full, and BeforeWrite().
//
// What is written reads back equal. An absent key means what a freshly constructed record holds, so a value
// is left out only when it is its type's zero (or its Declared default) and the fresh record holds the same.
// A value that no text could bring back is an error when it is written.
template <class T>
concept MemberRecord = requires(T& record, FieldVisitor& f) {
  record.Fields(f);
};
template <class T>
concept FreeRecord = requires(T& record, FieldVisitor& f) {
  Fields(f, record);
};
template <class T>
concept IsRecord = MemberRecord<T> || FreeRecord<T>;

// A type made of floats alone may say so with `using OnlyNumbers = void;` and is then a list of them, like
// vectors.
template <class T>
concept HasOnlyNumbers = requires {
  typename T::OnlyNumbers;
};

// What a visitor is told of a field besides its value.
struct Field {
  std::string_view name;   // empty for elements of lists and values of maps
  bool isDefault = false;  // a writer leaves it out
  bool hasDeclared = false;
  bool always = false;
  bool dropBad = false;
  std::optional<bool> byName;
  // The same field in a fresh record, which is what reading starts from. Only writers know it, and only for
  // members of records that are not polymorphic; otherwise it is null.
  const void* fresh = nullptr;
};

// The following options can be given after a field's value.

// Names the value that is left out when writing, in place of the type's zero. It must repeat the member's
// initial value.
template <class T>
struct Declared {
  T value;
  explicit Declared(T value) : value(value) {}
  template <class V>
  void Set(Field& field, const V& now) const {
    const V* fresh = static_cast<const V*>(field.fresh);
    field.hasDeclared = true;
    field.isDefault = fresh && now == *fresh && now == static_cast<V>(value);
  }
};
// The field is written even when it is the type's zero.
struct Always {
  void Set(Field& field, const auto&) const { field.always = true; }
};
// What can't be read is left out with a warning, and the rest stays: an element of a list, or a value with a
// text form of its own, such as a date, which then keeps its initial value.
struct DropBad {
  void Set(Field& field, const auto&) const { field.dropBad = true; }
};
// Overrides how the enumeration is usually written.
struct WrittenByName {
  bool byName = true;
  void Set(Field& field, const auto&) const { field.byName = byName; }
};
inline constexpr WrittenByName writtenAsNumber{false};

// The slots let a visitor work on a value whose type it does not know. A function that takes a visitor passes
// the value inside the slot to it.

class ListSlot {
 public:
  virtual std::size_t Count() const = 0;
  virtual void VisitElement(FieldVisitor& f, std::size_t index) = 0;
  // Appends an element and visits it. The element is removed again if the visitor throws.
  virtual void VisitNew(FieldVisitor& f) = 0;
  virtual void Clear() = 0;

 protected:
  ~ListSlot() = default;
};

class MapSlot {
 public:
  virtual std::size_t Count() const = 0;
  virtual std::string KeyText(std::size_t index) const = 0;
  virtual void VisitValue(FieldVisitor& f, std::size_t index) = 0;
  // Visits the value of a key in order to set it. Returns false when the text is not a valid key for this
  // map.
  virtual bool VisitKey(FieldVisitor& f, std::string_view key) = 0;

 protected:
  ~MapSlot() = default;
};

class RecordSlot {
 public:
  virtual void VisitFields(FieldVisitor& f) = 0;
  virtual void AfterRead() = 0;
  virtual void BeforeWrite() = 0;
  // Where the record lies in memory.
  virtual std::span<const std::byte> Bytes() const = 0;
  // Returns a default-constructed record of the same type, or null when the exact type is not known.
  virtual const void* Fresh() const = 0;

 protected:
  ~RecordSlot() = default;
};

// A record behind a shared pointer, of which the stored object decides the type; see family.h.
class FamilySlot {
 public:
  virtual bool IsEmpty() const = 0;
  // Makes a fresh record of the type that fits the stored object.
  virtual void Choose(const Json& object) = 0;
  // The member that tells the type, if this family has one.
  virtual std::optional<std::pair<std::string, Json>> TypeMember() const = 0;
  virtual void Visit(FieldVisitor& f) = 0;

 protected:
  ~FamilySlot() = default;
};

// A field that points to an object of a scene, or to the first component of its type there.
class ObjectSlot {
 public:
  virtual Object* Target() const = 0;
  // Sets the field; null clears it. Returns false when the object has no component of the field's type.
  virtual bool Point(Object* object) = 0;

 protected:
  ~ObjectSlot() = default;
};

// A field that holds an asset; documents store its address.
class AssetSlot {
 public:
  virtual std::string Address() const = 0;
  // Logs a warning and leaves the field empty when the address is unknown.
  virtual void Load(Content& content, std::string_view address) = 0;

 protected:
  ~AssetSlot() = default;
};

// A value that is stored as a string in its own format, such as a date, a version or the cells of a board.
class OwnTextSlot {
 public:
  virtual std::string Text() const = 0;
  // Returns false, or throws an error with the reason, when the text cannot be read.
  virtual bool SetText(std::string_view text) = 0;

 protected:
  ~OwnTextSlot() = default;
};

// For a field with its own pair of functions: f("Board", board, TextForm(&WriteCells, &ReadCells)).
template <class T>
struct TextForm {
  std::string (*write)(const T&);
  bool (*read)(std::string_view, T&);
  TextForm(std::string (*write)(const T&), bool (*read)(std::string_view, T&)) : write(write), read(read) {}
  void Set(Field&, const auto&) const {}
};

// A handle to an object or asset can be a field because this function is declared beside its type:
//   void VisitReference(FieldVisitor& f, const Field& field, Handle<T>& handle);
template <class T>
concept IsReference = requires(FieldVisitor& f, const Field& field, T& value) {
  VisitReference(f, field, value);
};

// The names of members and the members themselves, for FieldVisitor::Each.
#define NAMED(...) #__VA_ARGS__, __VA_ARGS__

// The base of all classes that walk through the fields of records: the JSON reader and writer, the document
// loader and the copier. Its templates only choose the virtual function that fits a field's type.
class FieldVisitor {
 public:
  virtual ~FieldVisitor() = default;

  template <class T, class... Options>
  void operator()(std::string_view name, T& value, const Options&... options) {
    Field field{.name = name};
    if (Assigns(field, ValueSlot::Of(value))) return;
    field.fresh = FreshValueOf(&value);
    (options.Set(field, value), ...);
    if constexpr (sizeof...(Options) == 1 && (IsTextForm<T, Options> && ...))
      VisitOwnText(field, value, options...);
    else
      Visit(field, value);
  }

  // Visits several fields. `names` are separated by commas; NAMED gives both names and values.
  template <class... T>
  void Each(std::string_view names, T&... values) {
    ((*this)(CutName(names), values), ...);
  }

  // Visits an element of a list or a value of a map.
  template <class T>
  void Element(T& value) {
    Visit({.always = true}, value);
  }

  // Whether values are being filled rather than read out.
  virtual bool Fills() const = 0;
  // Throws an error that names the place.
  [[noreturn]] virtual void Fail(const std::string& reason) const = 0;

  virtual void Truth(const Field& field, bool& value) = 0;
  virtual void Whole(const Field& field, std::int64_t& value) = 0;
  virtual void Fraction(const Field& field, float& value) = 0;
  virtual void Fraction(const Field& field, double& value) = 0;
  // Visits a vector or a colour.
  virtual void Numbers(const Field& field, std::span<float> values) = 0;
  virtual void Text(const Field& field, std::string& value) = 0;
  virtual void Enumeration(const Field& field, const EnumTable& table, std::int64_t& value) = 0;
  virtual void List(const Field& field, ListSlot& list) = 0;
  virtual void Map(const Field& field, MapSlot& map) = 0;
  virtual void Record(const Field& field, RecordSlot& record) = 0;
  virtual void Family(const Field& field, FamilySlot& record) = 0;
  virtual void ObjectReference(const Field& field, ObjectSlot& reference) = 0;
  virtual void AssetReference(const Field& field, AssetSlot& reference) = 0;
  virtual void OwnText(const Field& field, OwnTextSlot& value) = 0;
  // Is called for an optional value; `now` tells whether it is set. The value is visited only if this returns
  // true, so a reader returns whether it has one to give.
  virtual bool Present(const Field& field, bool now) = 0;

  // Gives a visitor that copies the address of a field and a function that assigns its type.
  struct ValueSlot {
    void* value;
    void (*assign)(void* to, const void* from);
    bool mayRefer;  // the value may refer to objects of a scene

    template <class T>
    static ValueSlot Of(T& value) {
      return {&value, [](void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); },
              !(std::is_arithmetic_v<T> || std::is_enum_v<T> || std::is_same_v<T, std::string>)};
    }
  };
  // A visitor returns true if it has handled the field as a whole. The functions above are then not called.
  virtual bool Assigns(const Field&, const ValueSlot&) { return false; }
  // See Field::fresh.
  virtual const void* FreshValueOf(const void*) const { return nullptr; }

 private:
  // Takes the first name from a list like "icon, amountLabel".
  static std::string_view CutName(std::string_view& names);

  template <class T, class Option>
  static constexpr bool IsTextForm = std::is_same_v<Option, TextForm<T>>;

  template <class T>
  void Visit(Field field, T& value);
  template <class T>
  void VisitOwnText(const Field& field, T& value, const TextForm<T>& form);
};

void Fields(FieldVisitor& f, Cell& cell);
void Fields(FieldVisitor& f, CurveKey& key);
void Fields(FieldVisitor& f, GradientKey& key);

}  // namespace Vexo

#include "platform/record/fields_detail.h"
