#pragma once

#include <array>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "platform/scene/handle.h"
#include "platform/scene/placement.h"

namespace Vexo {

class Component;
class Scene;
class Template;
struct ComponentType;

template <class T>
const ComponentType& ComponentTypeOf();

// An Object is a node of a scene. It has a name, a place within its parent, ordered children, and components
// that give it its look and behaviour. The board's pieces and a popup's buttons are all objects; those on a
// canvas also have a rectangle.
//
// An object is owned by its parent, or by its scene if it has no parent. Other code keeps a Handle<Object>.
class Object final : public HandleTarget {
 public:
  const std::string& Name() const { return name; }
  void SetName(std::string newName) { name = std::move(newName); }
  // Returns a path such as "Popup/Panel/Title", for messages and tests.
  std::string Path() const;

  // Returns null for the roots of a scene.
  Object* Parent() const;
  // The local placement stays the same. With a null parent the object becomes a root of the active scene.
  void SetParent(Object* newParent);
  int ChildCount() const { return static_cast<int>(children.size()); }
  Object& Child(int index) const { return *children.at(index); }
  // Returns a copy of the list, so children may be added or removed while the caller walks through it.
  std::vector<Object*> Children() const;
  // Finds a descendant by a path such as "Panel/Title". Returns null when there is none.
  Object* Find(std::string_view path) const;
  bool IsBelow(const Object& ancestor) const;
  int SiblingIndex() const;
  void SetSiblingIndex(int index);
  void SetFirstSibling() { SetSiblingIndex(0); }
  void SetLastSibling();
  // Returns null while the object belongs to no scene.
  Scene* GetScene() const;

  // IsActiveSelf is the object's own flag. IsActive is true when its ancestors are active too; only then is
  // the object shown, and its components run.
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
  // The direction in which the object faces, seen from above.
  float WorldYaw() const;
  Vec3 ToWorld(Vec3 local) const { return World().Point(local); }
  Vec3 ToLocal(Vec3 world) const { return World().PointBack(world); }
  const Matrix& World() const;

  bool HasRectangle() const { return placement.rectangle.has_value(); }
  // Returns a default rectangle for an object that has none.
  const Rectangle& GetRectangle() const;
  void SetRectangle(const Rectangle& rectangle);
  Vec2 AnchoredPosition() const { return GetRectangle().anchoredPosition; }
  void SetAnchoredPosition(Vec2 position);
  // The current size is the distance between the anchors plus `sizeDelta`.
  Vec2 Size() const;
  void SetSize(Vec2 size);
  // Returns the rectangle in local coordinates, in which the pivot is at 0, 0.
  Rect LocalRect() const;
  // Returns the corners in world coordinates, clockwise from the lower left.
  std::array<Vec3, 4> Corners() const;

  // Adds a component and calls its first hooks immediately.
  template <class T>
  T& Add() {
    return static_cast<T&>(Add(ComponentTypeOf<T>()));
  }
  Component& Add(const ComponentType& type);

  // These find components by type or interface. Get looks only at this object; the others start here and
  // search its descendants or ancestors, inactive ones too. They return null or an empty list if nothing is
  // found.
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
  Object* parent = nullptr;  // for a root, this is the scene's hidden top object
  Scene* scene = nullptr;    // is set only on a top object
  std::vector<std::unique_ptr<Object>> children;
  std::vector<std::unique_ptr<Component>> components;
  Placement placement;
  mutable Matrix world;
  mutable bool worldIsKnown = false;  // if true, the matrices of all ancestors are known too
  bool activeSelf = true;
  bool active = false;
  bool isTop = false;
  bool living = false;  // hooks are called; false in a template
  bool held = false;    // no component runs during the hooks Created and Destroyed
  bool dying = false;
  mutable Object* copy = nullptr;  // its latest copy, used to redirect references while copying
};

}  // namespace Vexo

#include "platform/scene/component.h"
