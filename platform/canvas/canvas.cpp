#include "platform/canvas/canvas.h"

#include <algorithm>
#include <tuple>

#include "platform/canvas/graphic.h"
#include "platform/canvas/paint_tree.h"
#include "platform/device/phone.h"
#include "platform/inject/injector.h"
#include "platform/scene/scenes.h"

namespace Vexo {
namespace {

// Where an object stands in the order of all scenes.
std::vector<int> PlaceInHierarchy(const Object& object) {
  std::vector<int> place;
  for (const Object* above = &object; above; above = above->Parent()) place.push_back(above->SiblingIndex());
  const std::vector<Scene*> scenes = Run::Current().Get<Scenes>().All();
  const auto scene = std::find(scenes.begin(), scenes.end(), object.GetScene());
  place.push_back(static_cast<int>(scene - scenes.begin()));
  std::reverse(place.begin(), place.end());
  return place;
}

Plane PlaneOf(const Object& object, const Plane& toScreen) {
  const Matrix& world = object.World();
  const Plane turned{{}, toScreen.right, toScreen.up};
  return {toScreen(world.origin.XY()), turned(world.x.XY()), turned(world.y.XY())};
}

// The smallest upright rectangle on the screen around an object's own.
Rect ScreenRect(const Object& object, const Plane& toScreen) {
  std::array<Vec3, 4> corners = object.Corners();
  for (Vec3& corner : corners) corner = toScreen(corner.XY());
  const auto [left, right] = std::minmax({corners[0].x, corners[1].x, corners[2].x, corners[3].x});
  const auto [low, high] = std::minmax({corners[0].y, corners[1].y, corners[2].y, corners[3].y});
  return {left, low, right - left, high - low};
}

Rect Intersection(const Rect& a, const Rect& b) {
  const float x = std::max(a.x, b.x), y = std::max(a.y, b.y);
  return {x, y, std::max(0.f, std::min(a.Right(), b.Right()) - x),
          std::max(0.f, std::min(a.Top(), b.Top()) - y)};
}

template <class T>
const T* RunningPart(const Object& object) {
  const T* part = object.Get<T>();
  return part && part->IsRunning() ? part : nullptr;
}

bool Contains(const Object& object, Vec2 point) {
  const Vec3 local = object.ToLocal({point, object.WorldPosition().z});
  return object.LocalRect().Contains(local.XY());
}

bool TakesTouch(const Object& object, Vec2 point) {
  if (!Contains(object, point)) return false;
  bool accepted = false;
  for (const std::unique_ptr<Component>& component : object.Components()) {
    const auto* filter = dynamic_cast<const TouchFilter*>(component.get());
    if (filter && component->IsRunning() && !filter->IsRaycastLocationValid(point)) return false;
    const auto* area = dynamic_cast<const TouchArea*>(component.get());
    accepted = accepted || (area && area->Accepts(point));
  }
  return accepted;
}

// Searches from the last child to the first, because the last one is drawn in front.
Object* FindTouched(Object& object, Vec2 point) {
  if (!object.IsActive()) return nullptr;
  const Group* group = RunningPart<Group>(object);
  if (group && !group->BlocksTouches()) return nullptr;
  const bool childrenHidden = RunningPart<Viewport>(object) && !Contains(object, point);
  for (int i = childrenHidden ? 0 : object.ChildCount(); i-- > 0;)
    if (Object* found = FindTouched(object.Child(i), point)) return found;
  return TakesTouch(object, point) ? &object : nullptr;
}

}  // namespace

void PaintTree(const Object& element, Brush brush, float restingScale) {
  if (!element.IsActive()) return;
  if (const Group* group = RunningPart<Group>(element)) brush.colour.a *= group->Alpha();
  if (brush.colour.a <= 0) return;
  DrawList& list = brush.list;
  for (const std::unique_ptr<Component>& component : element.Components()) {
    const auto* graphic = dynamic_cast<const Graphic*>(component.get());
    if (graphic && graphic->IsRunning())
      graphic->Show({{list, PlaneOf(element, brush.plane), brush.colour}, element.LocalRect(), restingScale});
  }
  const std::optional<Rect> clip = list.Clip();
  if (RunningPart<Viewport>(element)) {
    const Rect window = ScreenRect(element, brush.plane);
    list.SetClip(clip ? Intersection(*clip, window) : window);
  }
  for (int i = 0; i < element.ChildCount(); ++i) PaintTree(element.Child(i), brush, restingScale);
  list.SetClip(clip);
}

void Canvas::Fields(FieldVisitor& f) { f.Each(NAMED(band, order)); }

void Canvas::SetOrder(int newOrder) {
  order = newOrder;
  orderSet = ++Run::Current().Get<Canvases>().ordersSet;
}

void Canvas::Created() { Fit(Run::Current().Get<Canvases>().ScreenSize()); }

void Canvas::Enabled() {
  Canvases& all = Run::Current().Get<Canvases>();
  Fit(all.ScreenSize());
  all.canvases.push_back(this);
}

void Canvas::Disabled() { std::erase(Run::Current().Get<Canvases>().canvases, this); }

void Canvas::Fit(Vec2 screen) {
  const float scale = screen.y / height;
  Owner().SetRectangle(
      {.anchorMin = {}, .anchorMax = {}, .sizeDelta = screen / scale, .anchoredPosition = screen / 2});
  Owner().SetLocalScale(scale);
}

Canvases::Canvases(Run& run) : phone(run.Get<Container>().TryGet<Phone>()) {
  if (phone) phone->screen.resized.Add([this] { FitAll(); });
}

std::vector<Canvas*> Canvases::InOrder() const {
  std::vector<Canvas*> sorted = canvases;
  std::sort(sorted.begin(), sorted.end(), [](const Canvas* a, const Canvas* b) {
    const auto key = [](const Canvas* canvas) {
      return std::tuple(canvas->band, canvas->order, canvas->orderSet);
    };
    if (key(a) != key(b)) return key(a) < key(b);
    return a != b && PlaceInHierarchy(a->Owner()) < PlaceInHierarchy(b->Owner());
  });
  return sorted;
}

void Canvases::Paint(DrawList& list) const {
  for (const Canvas* canvas : InOrder()) PaintTree(canvas->Owner(), {list, {}, {}}, canvas->Scale());
}

Object* Canvases::At(Vec2 point) const {
  const std::vector<Canvas*> sorted = InOrder();
  for (auto canvas = sorted.rbegin(); canvas != sorted.rend(); ++canvas)
    if (Object* found = FindTouched((*canvas)->Owner(), point)) return found;
  return nullptr;
}

Vec2 Canvases::ScreenSize() const { return phone ? phone->screen.Size() : Vec2{1080, 1920}; }

void Canvases::FitAll() {
  for (Canvas* canvas : canvases) canvas->Fit(ScreenSize());
}

}  // namespace Vexo
