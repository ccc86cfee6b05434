#pragma once

#include <memory>
#include <string>
#include <vector>

#include "platform/async/lifetime.h"
#include "platform/inject/injector.h"
#include "platform/record/fields.h"
#include "platform/scene/object.h"

namespace Vexo {

struct ClipEvent;

// A component gives an object its look or behaviour. It names the fields that documents may set and copies
// take over, and the services that it needs:
//
//   class ShopTile : public Component {
//    public:
//     void Fields(FieldVisitor& f) override { f.Each(NAMED(icon)); }
//     void Inject(Injector& i) override { i(soundService); }
//    private:
//     void Enabled() override { icon->Play(); }
//     Handle<Image> icon;
//     ISoundService* soundService = nullptr;
//   };
//
// Its constructor does nothing, and its destructor only frees. An exception that leaves one of its hooks is
// logged, and the frame goes on.
class Component : public HandleTarget {
 public:
  virtual ~Component() = default;

  virtual void Fields(FieldVisitor&) {}
  virtual void Inject(Injector&) {}

  // The owner can still be reached after it was destroyed, until the frame ends.
  Object& Owner() const { return *owner; }
  bool IsEnabled() const { return enabled; }
  void SetEnabled(bool on);
  // A component runs while it is enabled and its object is active.
  bool IsRunning() const { return running; }
  // Returns this component if it has that type or interface, and otherwise null.
  template <class T>
  T* As();

  // Keeps a task for as long as the component runs; then the task is dropped.
  void RunWhileEnabled(AnyTask task);
  // Ends each time the component stops running. It is for the listeners and tweens that `Enabled` begins.
  Lifetime& WhileEnabled() { return whileEnabled; }

  // Is called when an event of an animation clip reaches the object.
  virtual void ReceiveClipEvent(const ClipEvent&) {}

 protected:
  // Is called once when the object was loaded, copied or made, even if it is inactive, and for parents before
  // their children. All fields are set, and references lead to objects that exist.
  virtual void Created() {}
  // These are called each time the component starts or stops running.
  virtual void Enabled() {}
  virtual void Disabled() {}
  // These are called in every frame while the component runs, beginning with the next frame.
  virtual void Update() {}
  virtual void LateUpdate() {}
  // Is called once, while everything below the object still exists.
  virtual void Destroyed() {}

 private:
  friend class Object;
  friend class Scenes;
  friend class DocumentLoader;
  friend class TreeCopier;

  void Begin();
  void Switch();

  Object* owner = nullptr;
  const ComponentType* type = nullptr;
  Lifetime whileEnabled;
  std::size_t slot = 0;  // its index in the list of running components
  bool enabled = true;
  bool created = false;
  bool running = false;
};

// The name of a kind of component in documents, and the function that creates one.
struct ComponentType {
  std::string name;
  std::unique_ptr<Component> (*make)();
};

template <class T>
const ComponentType& ComponentTypeOf() {
  static const ComponentType type{TypeName<T>(),
                                  []() -> std::unique_ptr<Component> { return std::make_unique<T>(); }};
  return type;
}

// Makes a kind of component known to documents, by the name of its class. Each library has one function that
// lists its own, a line each, and the program calls it at start.
void RegisterComponent(const ComponentType& type);
template <class T>
void RegisterComponent() {
  RegisterComponent(ComponentTypeOf<T>());
}
// Returns null when the name is unknown.
const ComponentType* FindComponentType(std::string_view name);

template <class T>
T* Component::As() {
  // This is called for every object in every frame, so it avoids dynamic_cast where it can.
  if constexpr (std::is_final_v<T>)
    return type == &ComponentTypeOf<std::remove_const_t<T>>() ? static_cast<T*>(this) : nullptr;
  else
    return dynamic_cast<T*>(this);
}

template <class T>
T* Object::Get() const {
  if constexpr (std::same_as<T, Object>) {
    return const_cast<Object*>(this);
  } else {
    for (const std::unique_ptr<Component>& component : components)
      if (T* found = component->As<T>()) return found;
    return nullptr;
  }
}

template <class T>
T* Object::FindBelow() const {
  if (T* found = Get<T>()) return found;
  for (const std::unique_ptr<Object>& child : children)
    if (T* found = child->FindBelow<T>()) return found;
  return nullptr;
}

template <class T>
std::vector<T*> Object::AllBelow() const {
  std::vector<T*> all;
  const auto collect = [&](const auto& self, const Object& object) -> void {
    for (const std::unique_ptr<Component>& component : object.components)
      if (T* found = component->As<T>()) all.push_back(found);
    for (const std::unique_ptr<Object>& child : object.children) self(self, *child);
  };
  collect(collect, *this);
  return all;
}

template <class T>
T* Object::FindAbove() const {
  for (const Object* object = this; object; object = object->Parent())
    if (T* found = object->Get<T>()) return found;
  return nullptr;
}

template <class T>
void VisitReference(FieldVisitor& f, const Field& field, Handle<T>& handle) {
  struct Slot final : ObjectSlot {
    Handle<T>& handle;
    explicit Slot(Handle<T>& handle) : handle(handle) {}
    Object* Target() const override {
      if (handle.IsGone()) return nullptr;
      if constexpr (std::same_as<T, Object>)
        return handle.Get();
      else
        return &dynamic_cast<Component&>(*handle).Owner();
    }
    bool Point(Object* object) override {
      handle = object ? object->Get<T>() : nullptr;
      return !object || handle;
    }
  };
  Slot slot(handle);
  f.ObjectReference(field, slot);
}

}  // namespace Vexo
