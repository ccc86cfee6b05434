#include "tests/support/player.h"

#include <fmt/ranges.h>

#include <algorithm>

#include "app/text/localization_service.h"
#include "platform/canvas/canvas.h"
#include "platform/canvas/scroll_view.h"
#include "platform/canvas/text.h"
#include "platform/canvas/touches.h"
#include "platform/world/camera.h"
#include "ui/popups/popup_scene_controller.h"

namespace Vexo::Pimlo {

namespace {

using Objects = std::vector<const Object*>;

template <class Part>
Part& PartOfRun() {
  return Run::Current().Get<Part>();
}

float PixelsPerUnit() { return PartOfRun<Canvases>().ScreenSize().y / Canvas::height; }

IPopupSceneController* TopPopup() {
  const auto* stack = PartOfRun<Container>().TryGet<PopupStackService>();
  return stack ? stack->StackTop() : nullptr;
}

// Finding

void Collect(const Object& object, const std::function<bool(const Object&)>& fits, Objects& found) {
  if (!object.IsActive()) return;
  if (fits(object)) found.push_back(&object);
  for (int i = 0; i < object.ChildCount(); i++) Collect(object.Child(i), fits, found);
}

Objects AllThat(const std::function<bool(const Object&)>& fits) {
  Objects found;
  for (const Scene* scene : PartOfRun<Scenes>().All())
    for (const Object* root : scene->Roots()) Collect(*root, fits, found);
  return found;
}

Objects AllSaying(const std::string& keyOrText) {
  auto* texts = PartOfRun<Container>().TryGet<LocalizationService>();
  const bool isKey = texts && texts->IsInitialized() && texts->HasText(keyOrText);
  const std::string words = isKey ? PlainText(texts->GetText(keyOrText)) : keyOrText;
  return AllThat([&](const Object& object) {
    const Text* text = object.Get<Text>();
    return text && text->IsRunning() && PlainText(text->GetText()) == words;
  });
}

Objects AllAt(const std::string& path) {
  return AllThat([&](const Object& object) {
    return path.ends_with(object.Name()) && ("/" + object.Path()).ends_with("/" + path);
  });
}

// The copies that share the smallest branch of the tree with one of the labels.
Objects Nearest(const Objects& copies, const Objects& labels) {
  for (Objects branches = labels; !branches.empty();) {
    Objects inside;
    for (const Object* copy : copies)
      if (std::ranges::any_of(branches,
                              [&](const Object* top) { return copy == top || copy->IsBelow(*top); }))
        inside.push_back(copy);
    if (!inside.empty()) return inside;
    for (const Object*& top : branches) top = top->Parent();
    std::erase(branches, nullptr);
  }
  return {};
}

Objects Find(const Element& element) {
  if (element.object) return element.object->IsActive() ? Objects{element.object.Get()} : Objects();
  Objects found = element.words.empty() ? AllAt(element.path) : AllSaying(element.words);
  if (!element.neighbour.empty()) found = Nearest(found, AllSaying(element.neighbour));
  if (!element.number) return found;
  return *element.number < std::ssize(found) ? Objects{found.at(*element.number)} : Objects();
}

std::string NotThere(const Element& element) {
  const std::string name = element.object ? element.object->Path() : element.path + element.words;
  return fmt::format("there is no active \"{}\"{}{}", name,
                     element.neighbour.empty() ? "" : " near \"" + element.neighbour + "\"",
                     element.number ? fmt::format(" with the number {}", *element.number) : "");
}

// Looking

// A pixel at which the camera sees the area in front of all others: its middle, or else one nearer its rim.
std::optional<Vec2> FreeSpotOf(const PickArea& area, const Camera& camera) {
  Vec2 middle;
  for (const Vec2 corner : area.Outline()) middle += corner / static_cast<float>(area.Outline().size());
  for (const float outwards : {0.f, 0.5f, 0.85f})
    for (const Vec2 corner : area.Outline()) {
      const Vec2 spot = camera.WorldToScreen(area.Owner().ToWorld(Lerp(middle, corner, outwards))).XY();
      if (PartOfRun<World>().Pick(camera.ScreenToRay(spot)) == &area.Owner()) return spot;
    }
  return std::nullopt;
}

// In pixels of the screen.
Vec2 MiddleOf(const Object& object) {
  if (object.FindAbove<Canvas>()) return object.ToWorld(Vec3(object.LocalRect().Centre())).XY();
  const Camera* camera = PartOfRun<World>().Present();
  if (!camera) return {-1, -1};
  const PickArea* area = object.FindBelow<PickArea>();
  const std::optional<Vec2> spot = area ? FreeSpotOf(*area, *camera) : std::nullopt;
  return spot ? *spot : camera->WorldToScreen(object.WorldPosition()).XY();
}

bool Covers(const Object& object, Vec2 point) {
  return object.LocalRect().Contains(object.ToLocal({point, object.WorldPosition().z}).XY());
}

// This function and the next two answer with an empty text when nothing is wrong.
std::string WhyUnseen(const Object& object) {
  constexpr float faint = 0.01f;
  const Vec2 middle = MiddleOf(object), screen = PartOfRun<Canvases>().ScreenSize();
  for (const Object* above = &object; above; above = above->Parent()) {
    if (const Group* group = above->Get<Group>(); group && group->IsRunning() && group->Alpha() < faint)
      return "is transparent";
    if (std::abs(above->LocalScale().y) < faint) return "has no size";
    if (above->Get<Viewport>() && !Covers(*above, middle)) return "is scrolled out of view";
  }
  return Rect{0, 0, screen.x, screen.y}.Contains(middle) ? "" : "is off the screen";
}

std::string WhyIdle(const Object& touched) {
  const Control* control = touched.FindAbove<Control>();
  if (!control) return "";
  if (!control->IsRunning() || !control->IsInteractable()) return "is not interactable";
  const auto* button = dynamic_cast<const Button*>(control);
  return button && button->clicked.Count() == 0 ? "has no listener" : "";
}

bool TakesTaps(const Object& touched) {
  return touched.FindAbove<IPointerClickHandler>() || touched.FindAbove<IPointerDownHandler>();
}

enum class Gesture { Tap, Drag };

std::string WhyOutOfReach(const Object& object, Gesture gesture) {
  if (std::string reason = WhyUnseen(object); !reason.empty()) return reason;
  if (!PartOfRun<Touches>().IsOpen()) return "is behind the closed input gate";
  const Object* touched = PartOfRun<Canvases>().At(MiddleOf(object));
  const Canvas* canvas = object.FindAbove<Canvas>();
  if (const PickArea* area = object.FindBelow<PickArea>();
      area && !FreeSpotOf(*area, *PartOfRun<World>().Present()))
    return "stands behind something else in the world";
  if (!touched) return canvas ? "takes no touch" : "";

  const std::string covered = "is covered by \"" + touched->Path() + "\"";
  if (!canvas) return TakesTaps(*touched) && !TopPopup() ? WhyIdle(*touched) : covered;
  if (gesture == Gesture::Drag) {
    const auto* dragged = object.FindAbove<IDragHandler>();
    if (!dragged) return touched->IsBelow(object) || touched == &object ? "" : covered;
    return touched->FindAbove<IDragHandler>() == dragged ? "" : covered;
  }
  const Control* control = object.FindAbove<Control>();
  // A text that stands on no control, like "Tap to continue", is tapped through to whatever its screen has.
  const bool isCaption = !control && object.Get<Text>() && touched->FindAbove<Canvas>() == canvas;
  const bool isHit = touched == &object || touched->IsBelow(object) || isCaption ||
                     (control && touched->FindAbove<Control>() == control);
  if (!isHit) return covered;
  return TakesTaps(*touched) ? WhyIdle(*touched) : "takes no tap";
}

// The one object that the gesture would reach, or the reason why there is none.
struct Aim {
  const Object* object = nullptr;
  std::string hindrance;
};

Aim AimAt(const Element& element, Gesture gesture) {
  Objects free;
  std::string hindrance;
  for (const Object* object : Find(element)) {
    const std::string reason = WhyOutOfReach(*object, gesture);
    if (reason.empty()) free.push_back(object);
    if (!reason.empty() && hindrance.empty()) hindrance = "\"" + object->Path() + "\" " + reason;
  }
  // A title may read like the button below it.
  const auto isOnControl = [](const Object* object) { return object->FindAbove<Control>() != nullptr; };
  if (std::ranges::any_of(free, isOnControl)) std::erase_if(free, std::not_fn(isOnControl));
  if (free.size() == 1) return {free[0], ""};
  if (!free.empty())
    return {nullptr, fmt::format("there are {} like \"{}\": say which", free.size(), free[0]->Path())};
  return {nullptr, hindrance.empty() ? NotThere(element) : hindrance};
}

// Where a finger takes hold of a scroll view. One that lets touches through is held by the control nearest
// its middle.
const Object& GripOf(const ScrollView& view) {
  const auto canDrag = [](const Object& object) { return WhyOutOfReach(object, Gesture::Drag).empty(); };
  const auto offCentre = [&](const Object& object) {
    return std::abs(MiddleOf(object).x - MiddleOf(view.Owner()).x);
  };
  if (canDrag(view.Owner())) return view.Owner();
  const Object* grip = nullptr;
  for (const Control* control : view.Owner().AllBelow<Control>())
    if (control->IsRunning() && canDrag(control->Owner()) &&
        (!grip || offCentre(control->Owner()) < offCentre(*grip)))
      grip = &control->Owner();
  return grip ? *grip : view.Owner();
}

// Notices when something has come to rest. What only sways in its place counts as resting, but a list must
// stand: a touch would only stop it.
class RestWatch {
 public:
  std::string WhyNotYet(const Aim& aim) {
    constexpr float swaying = 3;  // units in a frame
    const std::optional<Vec2> before = std::exchange(point, std::nullopt);
    if (!aim.object) return aim.hindrance;
    point = MiddleOf(*aim.object);
    if (before && (*point - *before).Length() <= swaying * PixelsPerUnit() && ListStands(*aim.object))
      return "";
    return "\"" + aim.object->Path() + "\" does not stand still";
  }

  std::optional<Vec2> point;

 private:
  // A list that turns back at its end stands for a frame, too.
  bool ListStands(const Object& object) {
    constexpr int patience = 3;  // frames
    const ScrollView* list = object.FindAbove<ScrollView>();
    if (!list || !list->Content()) return true;
    const Vec2 before = std::exchange(listPlace, list->Content()->AnchoredPosition());
    framesOfRest = (listPlace - before).Length() < 0.5f ? framesOfRest + 1 : 0;
    return framesOfRest >= patience;
  }

  Vec2 listPlace;
  int framesOfRest = 0;
};

}  // namespace

Element Element::Near(std::string_view text) const {
  Element narrowed = *this;
  narrowed.neighbour = text;
  return narrowed;
}

Element Element::Number(int index) const {
  Element narrowed = *this;
  narrowed.number = index;
  return narrowed;
}

Element Words(std::string_view keyOrText) {
  Element element("");
  element.words = keyOrText;
  return element;
}

void Player::WaitUntilFree(const std::function<std::string()>& hindrance, Place place) {
  const double end = app.clock.RealTime() + patience;
  for (std::string reason = hindrance(); !reason.empty(); reason = hindrance()) {
    if (app.clock.RealTime() >= end)
      throw Error(fmt::format("{}:{}: after {} s, {}. On the screen: {}", place.file_name(), place.line(),
                              patience, reason, fmt::join(app.ShownTexts(), " | ")));
    app.Step();
  }
}

bool Player::Sees(const Element& element) const {
  return std::ranges::any_of(Find(element), [](const Object* object) { return WhyUnseen(*object).empty(); });
}

bool Player::CanTap(const Element& element) const { return AimAt(element, Gesture::Tap).object; }

void Player::WaitToSee(const Element& element, Place place) {
  const auto hindrance = [&]() -> std::string {
    if (Sees(element)) return "";
    const Objects found = Find(element);
    return found.empty() ? NotThere(element) : "\"" + found[0]->Path() + "\" " + WhyUnseen(*found[0]);
  };
  WaitUntilFree(hindrance, place);
}

void Player::Tap(const Element& element, Place place) {
  RestWatch watch;
  WaitUntilFree([&] { return watch.WhyNotYet(AimAt(element, Gesture::Tap)); }, place);
  app.Tap(*watch.point);
}

void Player::Drag(const Element& element, Vec2 by, double seconds, Place place) {
  const Vec2 from = ReachToDrag(element, place);
  DragBetween(from, from + by * PixelsPerUnit(), seconds);
}

Vec2 Player::ReachToDrag(const Element& element, Place place) {
  RestWatch watch;
  WaitUntilFree([&] { return watch.WhyNotYet(AimAt(element, Gesture::Drag)); }, place);
  return *watch.point;
}

void Player::DragBetween(Vec2 from, Vec2 to, double seconds, double hold) {
  const int frames = std::max(1, static_cast<int>(seconds * 60));
  app.Press(from);
  app.Step();
  for (int frame = 1; frame <= frames; frame++) {
    app.Move(LerpUnclamped(from, to, static_cast<float>(frame) / static_cast<float>(frames)));
    app.Step();
  }
  app.Run(hold);
  app.Lift(to);
  app.Step();
}

void Player::ScrollTo(const Element& element, Place place) {
  const auto hindrance = [&]() -> std::string {
    const Objects found = Find(element);
    if (found.empty()) return NotThere(element);
    const Object& object = *found[0];
    const std::string reason = WhyUnseen(object);
    if (reason.empty()) return "";
    const std::string text = "\"" + object.Path() + "\" " + reason;
    if (const ScrollView* view = object.FindAbove<ScrollView>()) {
      const Handle<const Object> wanted(&object);
      const Vec2 from = ReachToDrag(GripOf(*view), place), way = from - MiddleOf(*wanted);
      const Vec2 stroke = view->Owner().Size() * (0.4f * PixelsPerUnit());
      const Vec2 by{std::clamp(way.x, -stroke.x, stroke.x), std::clamp(way.y, -stroke.y, stroke.y)};
      DragBetween(from, from + by, 0.2, 0.3);
    }
    return text;
  };
  WaitUntilFree(hindrance, place);
}

void Player::PressBack(Place place) {
  const auto hindrance = []() -> std::string {
    if (!PartOfRun<Touches>().IsOpen()) return "the input gate is closed";
    const auto* popup = dynamic_cast<const PopupBehaviour*>(TopPopup());
    return popup && !popup->ShowAnimation().IsOver() ? "a popup is still opening" : "";
  };
  WaitUntilFree(hindrance, place);
  app.device.phone.keys.Press(Key::Escape);
  app.Step();
  app.device.phone.keys.Release(Key::Escape);
  app.Step();
}

}  // namespace Vexo::Pimlo
