#pragma once

#include <array>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "platform/scene/handle.h"
#include "platform/scene/placement.h"

namespace Vexo::Platform {

class Component;
class Scene;
class Template;
struct ComponentType;

template <class T>
const ComponentType& ComponentTypeOf();

// One thing on screen: a name, a place within its parent, children in order, and the components that make it
// something. The board's pieces and the buttons of a popup are the same kind of object; what lies flat on a
// canvas has a rectangle as well.
//
// Objects belong to their parent, those without one to a scene. Others keep a Handle<Object>.
class Object final : public HandleTarget {
 public:
  const std::string& Name() const { return name; }
  void SetName(std::string newName) { name = std::move(newName); }
  // "Popup/Panel/Title", for messages and tests.
  std::string Path() const;

  // None for the roots of a scene.
  Object* Parent() const;
  // The place within the parent stays the same. Without a parent it becomes a root of the active scene.
  void SetParent(Object* newParent);
  int ChildCount() const { return static_cast<int>(children.size()); }
  Object& Child(int index) const { return *children.at(index); }
  // A list of its own: children may come and go while one walks through it.
  std::vector<Object*> Children() const;
  // "Panel/Title" below this object. None when there is no such object.
  Object* Find(std::string_view path) const;
  bool IsBelow(const Object& ancestor) const;
  int SiblingIndex() const;
  void SetSiblingIndex(int index);
  void SetFirstSibling() { SetSiblingIndex(0); }
  void SetLastSibling();
  // None while it belongs to no scene.
  Scene* GetScene() const;

  // Its own flag. It is shown, and its components run, only while all its ancestors are active as well.
  bool IsActiveSelf() const { return activeSelf; }
  bool IsActive() const { return active; }
  void SetActive(bool on);

  Vec3 LocalPosition() const;
  void SetLocalPosition(Vec3 position);
  Vec3 LocalAngles() const { return placement.angles; }
  void SetLocalAngles(Vec3 degrees);
  Vec3 LocalScale() const { return placement.scale; }
  void SetLocalScale(Vec3 scale);
  void SetLocalScale(float scale) { SetLocalScale({scale, scale, scale}); }

  // On a canvas the world's units are the pixels of the screen.
  Vec3 WorldPosition() const { return World().origin; }
  void SetWorldPosition(Vec3 position);
  // The direction in which it looks, seen from above.
  float WorldYaw() const;
  Vec3 ToWorld(Vec3 local) const { return World().Point(local); }
  Vec3 ToLocal(Vec3 world) const { return World().PointBack(world); }
  const Matrix& World() const;

  bool HasRectangle() const { return placement.rectangle.has_value(); }
  // A plain one for an object that has none.
  const Rectangle& GetRectangle() const;
  void SetRectangle(const Rectangle& rectangle);
  Vec2 AnchoredPosition() const { return GetRectangle().anchoredPosition; }
  void SetAnchoredPosition(Vec2 position);
  // The present size: between the anchors, plus the rectangle's own.
  Vec2 Size() const;
  void SetSize(Vec2 size);
  // Around the pivot, which lies at 0, 0.
  Rect LocalRect() const;
  // In the world, clockwise from the lower left.
  std::array<Vec3, 4> Corners() const;

  // Adds a component, which begins its life at once.
  template <class T>
  T& Add() {
    return static_cast<T&>(Add(ComponentTypeOf<T>()));
  }
  Component& Add(const ComponentType& type);

  // The first component of a type, which may also be an interface that components have. All of these return
  // none when there is none, look at inactive objects too, and begin with the object itself.
  template <class T>
  T* Get() const;
  template <class T>
  T* FindBelow() const;
  template <class T>
  std::vector<T*> AllBelow() const;
  template <class T>
  T* FindAbove() const;
  const std::vector<std::unique_ptr<Component>>& Components() const { return components; }

  ~Object();

 private:
  friend class Scenes;
  friend class Scene;
  friend class DocumentLoader;
  friend class TreeCopier;
  friend class Component;

  explicit Object(std::string name) : name(std::move(name)) {}

  std::unique_ptr<Object> Release(Object& child);
  void Insert(std::unique_ptr<Object> child, std::size_t index);
  Component& Attach(const ComponentType& type);
  Vec2 AnchorPoint() const;
  void RefreshActivity();
  void CollectSwitches(bool parentActive, std::vector<Component*>& switching);
  void MarkMoved();
  void SetLiving();
  void EndLives();

  std::string name;
  Object* parent = nullptr;  // the top of a scene, hidden from everybody, is the parent of its roots
  Scene* scene = nullptr;    // of a top
  std::vector<std::unique_ptr<Object>> children;
  std::vector<std::unique_ptr<Component>> components;
  Placement placement;
  mutable Matrix world;
  mutable bool worldIsKnown = false;  // then that of its ancestors is known, too
  bool activeSelf = true;
  bool active = false;
  bool isTop = false;
  bool living = false;  // hooks are called; not so in a template
  bool held = false;    // nothing runs while components are told that they were created or will be destroyed
  bool dying = false;
  mutable Object* copy = nullptr;  // made of it last, while references are set right
};

}  // namespace Vexo::Platform

#include "platform/scene/component.h"
