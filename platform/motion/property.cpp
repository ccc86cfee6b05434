/*
 * Turns a dotted name into two functions, one that reads a float and one that writes it.
 * FindProperty takes the first word off the name: the object's own values go mostly through
 * ObjectProperty, and any other word is matched against component types by FindComponentProperty,
 * which sends a FieldFinder through the fields. The name shrinks word by word on the way, and what
 * remains at a vector chooses the axis.
 */
#include "platform/motion/property.h"

#include <span>
#include <tuple>

namespace Vexo {

// What stands before the first dot, taken off the text.
static std::string_view TakeWord(std::string_view& text) {
  const std::size_t dot = text.find('.');
  const std::string_view word = text.substr(0, dot);
  // Without a dot the text must end up empty, and npos + 1 would wrap to 0 and take nothing off.
  // "colour.a" gives "colour" and leaves "a"; the next call gives "a" and leaves nothing.
  text.remove_prefix(dot == text.npos ? text.size() : dot + 1);
  return word;
}

// "x" and "r" are the first number, and so on; all of them when nothing is said.
static std::span<float> Choose(std::span<float> numbers, std::string_view axis) {
  if (axis.empty()) return numbers;
  std::size_t index = std::string_view("xyz").find(axis);
  if (index == std::string_view::npos) index = std::string_view("rgba").find(axis);
  // The length is checked because "xy" is also found, at 0. An unknown letter gives npos and "a"
  // gives 3, so both fail the range check on three numbers and the result is empty.
  return index < numbers.size() && axis.size() == 1 ? numbers.subspan(index, 1) : std::span<float>();
}

static void SetAll(std::span<float> numbers, float value) {
  for (float& number : numbers) number = value;
}

template <class Vector>
static std::span<float> NumbersOf(Vector& vector) {
  // The span looks into the vector passed in, so it is good only as long as that lives. The type
  // must consist of floats and nothing else.
  return {reinterpret_cast<float*>(&vector), sizeof(Vector) / sizeof(float)};
}

// Objects have to notice that they are moved, so their values go through their functions.
template <class Get, class Set>
static Property ObjectProperty(Object& object, Get get, Set set, std::string_view axis) {
  // Tries the axis once on a copy, so that the functions below can rely on finding at least one
  // number.
  auto probe = std::invoke(get, object);
  if (Choose(NumbersOf(probe), axis).empty()) return {};
  // The axis is copied into a string because the functions outlive the text that the name points
  // to.
  return {&object,
          [&object, get, axis = std::string(axis)] {
            auto vector = std::invoke(get, object);
            // Without an axis this reads the first number only, though writing sets all of them.
            return Choose(NumbersOf(vector), axis)[0];
          },
          [&object, get, set, axis = std::string(axis)](float value) {
            // Reads the whole vector anew on each write, so that the other axes keep what they
            // have by now, even if another property has moved them.
            auto vector = std::invoke(get, object);
            SetAll(Choose(NumbersOf(vector), axis), value);
            std::invoke(set, object, vector);
          }};
}

static void SetScale(Object& object, Vec3 scale) { object.SetLocalScale(scale); }

// Looks for one field of a component by its name.
class FieldFinder final : public FieldVisitor {
 public:
  FieldFinder(Component& component, std::string_view path) : component(component), path(path) {}

  Property Find() {
    Enter([&] { component.Fields(*this); });
    return std::move(found);
  }

  bool Fills() const override { return false; }
  [[noreturn]] void Fail(const std::string& reason) const override { throw Error(reason); }

 private:
  template <class Visit>
  void Enter(Visit visit) {
    // Both are put back after a record, so that the fields that follow it are compared with the
    // outer word again. For "a.b.c" the outer level wants "a" with "b.c" left, and inside that
    // record it is "b" with "c" left.
    const auto before = std::pair(wanted, path);
    wanted = TakeWord(path);
    visit();
    std::tie(wanted, path) = before;
  }

  void Show(std::span<float> numbers) {
    // A single float counts as a vector of one, so a rest that names no number in it leaves
    // nothing found.
    numbers = Choose(numbers, path);
    if (numbers.empty()) return;
    // The span points into the component, so values are written straight to the field. Both
    // functions may be called only while the component, kept as owner, still exists.
    found = {&component, [numbers] { return numbers[0]; },
             [numbers](float value) { SetAll(numbers, value); }};
  }

  // The only place where names are compared; the functions below take whatever field they are
  // given as the wanted one.
  bool Assigns(const Field& field, const ValueSlot&) override { return field.name != wanted; }
  void Truth(const Field&, bool& value) override {
    found = {&component, [&value] { return value ? 1.0f : 0.0f; },
             [&value](float now) { value = now >= 0.5f; }};
  }
  void Fraction(const Field&, float& value) override { Show({&value, 1}); }
  void Numbers(const Field&, std::span<float> values) override { Show(values); }
  void Record(const Field&, RecordSlot& record) override {
    Enter([&] { record.VisitFields(*this); });
  }
  bool Present(const Field&, bool now) override { return now; }

  // Kinds that have no float to offer leave `found` as it is, so their names count as not found.
  void Whole(const Field&, std::int64_t&) override {}
  void Fraction(const Field&, double&) override {}
  void Text(const Field&, std::string&) override {}
  void Enumeration(const Field&, const EnumTable&, std::int64_t&) override {}
  void List(const Field&, ListSlot&) override {}
  void Map(const Field&, MapSlot&) override {}
  void Family(const Field&, FamilySlot&) override {}
  void ObjectReference(const Field&, ObjectSlot&) override {}
  void AssetReference(const Field&, AssetSlot&) override {}
  void OwnText(const Field&, OwnTextSlot&) override {}

  Component& component;
  std::string_view path;    // what is still to be found below
  std::string_view wanted;  // among the fields of the present record
  Property found;
};

static Property FindComponentProperty(Object& object, std::string_view type, std::string_view path) {
  // The first component of the type decides: if it lacks the field, later ones of the same type
  // are not tried.
  for (const std::unique_ptr<Component>& component : object.Components()) {
    if (const Component& candidate = *component; TypeName(typeid(candidate)) != type) continue;
    if (path != "enabled") return FieldFinder(*component, path).Find();
    return {component.get(), [target = component.get()] { return target->IsEnabled() ? 1.0f : 0.0f; },
            [target = component.get()](float value) { target->SetEnabled(value >= 0.5f); }};
  }
  return {};
}

Property FindProperty(Object& object, std::string_view name) {
  const std::string_view word = TakeWord(name);
  if (word == "active")
    return {&object, [&object] { return object.IsActiveSelf() ? 1.0f : 0.0f; },
            [&object](float value) { object.SetActive(value >= 0.5f); }};
  if (word == "position")
    return ObjectProperty(object, &Object::LocalPosition, &Object::SetLocalPosition, name);
  if (word == "angles") return ObjectProperty(object, &Object::LocalAngles, &Object::SetLocalAngles, name);
  if (word == "scale") return ObjectProperty(object, &Object::LocalScale, &SetScale, name);
  if (word == "at")
    return ObjectProperty(object, &Object::AnchoredPosition, &Object::SetAnchoredPosition, name);
  if (word == "size") return ObjectProperty(object, &Object::Size, &Object::SetSize, name);
  return FindComponentProperty(object, word, name);
}

}  // namespace Vexo
