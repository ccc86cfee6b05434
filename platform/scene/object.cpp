#include "platform/scene/object.h"

#include <algorithm>
#include <numbers>

#include "platform/scene/component.h"
#include "platform/scene/scenes.h"

namespace Vexo {

Object::~Object() = default;

std::string Object::Path() const { return Parent() ? Parent()->Path() + "/" + name : name; }

Object* Object::Parent() const { return parent && !parent->isTop ? parent : nullptr; }

void Object::SetParent(Object* newParent) {
  if (IsGone()) return;
  if (!newParent) newParent = Run::Current().Get<Scenes>().Active().top.get();
  if (newParent == parent) return;
  if (newParent == this || newParent->IsBelow(*this))
    throw Error("\"" + Path() + "\" can't stand below itself");
  newParent->Insert(parent->Release(*this), newParent->children.size());
  MarkMoved();
  RefreshActivity();
}

void Object::Insert(std::unique_ptr<Object> child, std::size_t index) {
  child->parent = this;
  children.insert(children.begin() + static_cast<std::ptrdiff_t>(index), std::move(child));
}

std::unique_ptr<Object> Object::Release(Object& child) {
  const auto found =
      std::find_if(children.begin(), children.end(), [&](const auto& c) { return c.get() == &child; });
  std::unique_ptr<Object> released = std::move(*found);
  children.erase(found);
  released->parent = nullptr;
  return released;
}

std::vector<Object*> Object::Children() const {
  std::vector<Object*> all;
  all.reserve(children.size());
  for (const std::unique_ptr<Object>& child : children) all.push_back(child.get());
  return all;
}

Object* Object::Find(std::string_view path) const {
  const std::size_t slash = path.find('/');
  for (const std::unique_ptr<Object>& child : children) {
    if (child->name != path.substr(0, slash)) continue;
    if (slash == std::string_view::npos) return child.get();
    if (Object* found = child->Find(path.substr(slash + 1))) return found;
  }
  return nullptr;
}

bool Object::IsBelow(const Object& ancestor) const {
  for (const Object* above = parent; above; above = above->parent)
    if (above == &ancestor) return true;
  return false;
}

int Object::SiblingIndex() const {
  if (!parent) return 0;
  const auto& siblings = parent->children;
  const auto found = std::find_if(siblings.begin(), siblings.end(),
                                  [&](const auto& sibling) { return sibling.get() == this; });
  return static_cast<int>(found - siblings.begin());
}

void Object::SetSiblingIndex(int index) {
  if (!parent) return;
  Object& above = *parent;
  std::unique_ptr<Object> self = above.Release(*this);
  above.Insert(std::move(self), std::clamp<std::size_t>(std::max(index, 0), 0, above.children.size()));
}

void Object::SetLastSibling() {
  if (parent) SetSiblingIndex(parent->ChildCount());
}

Scene* Object::GetScene() const {
  const Object* highest = this;
  while (highest->parent) highest = highest->parent;
  return highest->scene;
}

void Object::SetActive(bool on) {
  activeSelf = on;
  RefreshActivity();
}

void Object::RefreshActivity() {
  if (!living) return;
  std::vector<Component*> switching;
  CollectSwitches(parent ? parent->active : isTop, switching);
  for (Component* component : switching) component->Switch();
}

void Object::CollectSwitches(bool parentActive, std::vector<Component*>& switching) {
  const bool now = activeSelf && parentActive && !held;
  if (now == active) return;
  active = now;
  for (const std::unique_ptr<Component>& component : components) switching.push_back(component.get());
  for (const std::unique_ptr<Object>& child : children) child->CollectSwitches(now, switching);
}

void Object::SetLiving() {
  living = true;
  for (const std::unique_ptr<Object>& child : children) child->SetLiving();
}

// Makes all handles null that point to this object, its components or its descendants.
void Object::EndLives() {
  EndLife();
  for (const std::unique_ptr<Component>& component : components) component->EndLife();
  for (const std::unique_ptr<Object>& child : children) child->EndLives();
}

void Object::MarkMoved() {
  if (!worldIsKnown) return;
  worldIsKnown = false;
  for (const std::unique_ptr<Object>& child : children) child->MarkMoved();
}

// Where the pivot lies when it is anchored at 0, 0.
Vec2 Object::AnchorPoint() const {
  if (!parent || !parent->HasRectangle()) return {};
  const Rectangle& own = *placement.rectangle;
  const Vec2 share = own.anchorMin + Scale(own.anchorMax - own.anchorMin, own.pivot);
  return Scale(parent->Size(), share - parent->GetRectangle().pivot);
}

Vec3 Object::LocalPosition() const {
  if (!HasRectangle()) return placement.position;
  return {AnchorPoint() + placement.rectangle->anchoredPosition, placement.position.z};
}

void Object::SetLocalPosition(Vec3 position) {
  placement.position = position;
  if (HasRectangle()) placement.rectangle->anchoredPosition = position.XY() - AnchorPoint();
  MarkMoved();
}

void Object::SetLocalAngles(Vec3 degrees) {
  placement.angles = degrees;
  MarkMoved();
}

void Object::SetLocalScale(Vec3 scale) {
  placement.scale = scale;
  MarkMoved();
}

void Object::SetWorldPosition(Vec3 position) {
  SetLocalPosition(parent ? parent->ToLocal(position) : position);
}

float Object::WorldYaw() const {
  const Vec3 ahead = World().z;
  return std::atan2(ahead.x, ahead.z) * 180 / std::numbers::pi_v<float>;
}

const Matrix& Object::World() const {
  if (worldIsKnown) return world;
  world = placement.ToMatrix(LocalPosition());
  if (parent) world = parent->World() * world;
  worldIsKnown = true;
  return world;
}

const Rectangle& Object::GetRectangle() const {
  static const Rectangle none;
  return HasRectangle() ? *placement.rectangle : none;
}

void Object::SetRectangle(const Rectangle& rectangle) {
  if (placement.rectangle == rectangle) return;
  placement.rectangle = rectangle;
  MarkMoved();
}

void Object::SetAnchoredPosition(Vec2 position) {
  Rectangle changed = GetRectangle();
  changed.anchoredPosition = position;
  SetRectangle(changed);
}

Vec2 Object::Size() const {
  const Rectangle& own = GetRectangle();
  if (own.anchorMin == own.anchorMax || !parent) return own.sizeDelta;
  return own.sizeDelta + Scale(parent->Size(), own.anchorMax - own.anchorMin);
}

void Object::SetSize(Vec2 size) {
  Rectangle changed = GetRectangle();
  changed.sizeDelta += size - Size();
  SetRectangle(changed);
}

Rect Object::LocalRect() const {
  const Vec2 size = Size(), pivot = GetRectangle().pivot;
  return {-pivot.x * size.x, -pivot.y * size.y, size.x, size.y};
}

std::array<Vec3, 4> Object::Corners() const {
  const Rect rect = LocalRect();
  return {ToWorld({rect.x, rect.y}), ToWorld({rect.x, rect.Top()}), ToWorld({rect.Right(), rect.Top()}),
          ToWorld({rect.Right(), rect.y})};
}

Component& Object::Add(const ComponentType& type) {
  Component& component = Attach(type);
  if (living) {
    Run::Current().Get<Container>().Fill(component);
    component.Begin();
    component.Switch();
  }
  return component;
}

Component& Object::Attach(const ComponentType& type) {
  Component& component = *components.emplace_back(type.make());
  component.owner = this;
  component.type = &type;
  return component;
}

}  // namespace Vexo
