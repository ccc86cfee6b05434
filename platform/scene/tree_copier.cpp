#include "platform/scene/tree_copier.h"

namespace Vexo {

using Slot = FieldVisitor::ValueSlot;

// Walks through fields without touching them.
class FieldWalker : public FieldVisitor {
 public:
  bool Fills() const override { return false; }
  [[noreturn]] void Fail(const std::string& reason) const override { throw Error("Can't copy: " + reason); }

  void Truth(const Field&, bool&) override {}
  void Whole(const Field&, std::int64_t&) override {}
  void Fraction(const Field&, float&) override {}
  void Fraction(const Field&, double&) override {}
  void Numbers(const Field&, std::span<float>) override {}
  void Text(const Field&, std::string&) override {}
  void Enumeration(const Field&, const EnumTable&, std::int64_t&) override {}
  void List(const Field&, ListSlot& list) override {
    for (std::size_t i = 0; i < list.Count(); i++) list.VisitElement(*this, i);
  }
  void Map(const Field&, MapSlot& map) override {
    for (std::size_t i = 0; i < map.Count(); i++) map.VisitValue(*this, i);
  }
  void Record(const Field&, RecordSlot& record) override { record.VisitFields(*this); }
  void Family(const Field&, FamilySlot&) override {}  // shared with the original
  void ObjectReference(const Field&, ObjectSlot&) override {}
  void AssetReference(const Field&, AssetSlot&) override {}
  void OwnText(const Field&, OwnTextSlot&) override {}
  bool Present(const Field&, bool now) override { return now; }
};

// Notes where the fields of the original are.
class FieldCollector final : public FieldWalker {
 public:
  std::vector<Slot> slots;

  bool Assigns(const Field&, const Slot& slot) override {
    slots.push_back(slot);
    return true;
  }
};

// Assigns the original's fields to a copy, and then looks for references inside them.
class FieldAssigner final : public FieldWalker {
 public:
  FieldAssigner(const std::vector<Slot>& slots, const Object& root, Object* (*copyOf)(const Object&))
      : slots(slots), root(root), copyOf(copyOf) {}

  bool Assigns(const Field&, const Slot& slot) override {
    if (depth == 0) slot.assign(slot.value, slots.at(next++).value);
    return !slot.mayRefer;
  }
  void List(const Field& field, ListSlot& list) override {
    Within([&] { FieldWalker::List(field, list); });
  }
  void Map(const Field& field, MapSlot& map) override {
    Within([&] { FieldWalker::Map(field, map); });
  }
  void Record(const Field& field, RecordSlot& record) override {
    Within([&] { FieldWalker::Record(field, record); });
  }
  void ObjectReference(const Field&, ObjectSlot& reference) override {
    const Object* target = reference.Target();
    if (target && (target == &root || target->IsBelow(root))) reference.Point(copyOf(*target));
  }

 private:
  template <class Walk>
  void Within(Walk walk) {
    depth++;
    walk();
    depth--;
  }

  const std::vector<Slot>& slots;
  const Object& root;
  Object* (*copyOf)(const Object&);
  std::size_t next = 0;
  int depth = 0;
};

std::unique_ptr<Object> TreeCopier::Copy(const Object& original) {
  TreeCopier copier;
  std::unique_ptr<Object> copy = copier.CopyObjects(original);
  FieldCollector collector;
  for (const Pair& pair : copier.components) {
    collector.slots.clear();
    pair.original->Fields(collector);
    FieldAssigner assigner(collector.slots, original, [](const Object& object) { return object.copy; });
    pair.copy->Fields(assigner);
  }
  return copy;
}

std::unique_ptr<Object> TreeCopier::CopyObjects(const Object& original) {
  std::unique_ptr<Object> copy(new Object(original.name));
  original.copy = copy.get();
  copy->placement = original.placement;
  copy->activeSelf = original.activeSelf;
  for (const std::unique_ptr<Component>& component : original.components) {
    Component& made = copy->Attach(*component->type);
    made.enabled = component->enabled;
    components.push_back({component.get(), &made});
  }
  copy->children.reserve(original.children.size());
  for (const std::unique_ptr<Object>& child : original.children)
    copy->Insert(CopyObjects(*child), copy->children.size());
  return copy;
}

}  // namespace Vexo
