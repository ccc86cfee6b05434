/*
 * Moves content inside a view by finger, by wheel and by its own momentum. The touch handlers
 * place the content directly during a drag; once per frame Step either measures the speed of that
 * drag or lets Glide use it up. Dragging, wheel and gliding all ask WayBack how far the content
 * has gone beyond an end. `velocity` carries the motion from frame to frame, and `lastContent`
 * shows whether anything has moved the content.
 */
#include "platform/canvas/scroll_view.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "platform/async/guard.h"
#include "platform/async/run.h"

namespace Vexo {
namespace {

constexpr float returnTime = 0.1f;  // seconds in which a stretched end comes back
constexpr float arrived = 0.5f;     // units that nobody sees
constexpr float coasting = 0.135f;  // what a second leaves of the speed
constexpr float followRate = 10;    // how quickly the speed follows the finger, for a second
constexpr float standstill = 1;     // units for a second
constexpr float creeping = 60;      // units for a second; slower content seems to stand
constexpr float wheelStep = 120;    // units for a notch

// Content that is dragged beyond its end follows the finger less and less.
float Rubber(float over, float view) {
  // The result approaches `view` but doesn't reach it. In a view of 1000 units, a pull of 100
  // gives 1 - 1 / 1.055, or about 52 units.
  return (1 - 1 / (std::abs(over) * 0.55f / view + 1)) * view * (over < 0 ? -1.f : 1.f);
}

}  // namespace

void ScrollView::Fields(FieldVisitor& f) { f.Each(NAMED(content, horizontal, vertical, inertia, elastic)); }

bool ScrollView::OnHold(const Touch&) {
  // Must be read before Stop() clears the velocity. True makes Touches withhold press and click,
  // so a finger that halts the content hits no button in it.
  bool stops = dragging || velocity.Length() > creeping;
  if (!dragging) Stop();
  held.Raise(stops);
  return stops;
}

void ScrollView::OnBeginDrag(const Touch& touch) {
  if (!content) return;
  dragging = true;
  velocity = {};
  // The anchor is where the finger was pressed, so the first OnDrag also catches up the distance
  // moved before the drag was recognised.
  grabbed = Owner().ToLocal(touch.pressPosition).XY();
  contentWhenGrabbed = content->AnchoredPosition();
  beginDrag.Raise();
}

void ScrollView::OnDrag(const Touch& touch) {
  if (!dragging || !content) return;
  const Vec2 pointer = Owner().ToLocal(touch.position).XY();
  Drag(horizontalAxis, pointer.x);
  Drag(verticalAxis, pointer.y);
}

void ScrollView::OnEndDrag(const Touch&) {
  // Disabled() may have ended the drag already, and then no event is raised. The velocity is kept
  // for Glide.
  if (!std::exchange(dragging, false)) return;
  endDrag.Raise();
}

void ScrollView::OnLetGo(const Touch&) { letGo.Raise(); }

void ScrollView::OnScroll(const Touch&, float notches) {
  if (!content) return;
  const Direction axis = vertical ? verticalAxis : horizontalAxis;
  velocity = {};
  Shift(axis, (vertical ? -1.f : 1.f) * notches * wheelStep);
  // Takes back whatever went beyond an end, even with `elastic`, so the wheel never stretches the
  // content.
  Shift(axis, WayBack(axis));
}

void ScrollView::Enabled() {
  if (content) lastContent = content->AnchoredPosition();
  Run::Current().Get<ScrollViews>().views.push_back(this);
}

void ScrollView::Disabled() {
  dragging = false;
  velocity = {};
  std::erase(Run::Current().Get<ScrollViews>().views, this);
}

ScrollView::Reach ScrollView::View(Direction axis) const {
  const Rect view = Owner().LocalRect();
  return {view.Min().*axis, (view.Min() + view.Size()).*axis};
}

ScrollView::Reach ScrollView::ContentReach(Direction axis) const {
  const std::array<Vec3, 4> corners = content->Corners();
  const Vec2 low = Owner().ToLocal(corners[0]).XY(), high = Owner().ToLocal(corners[2]).XY();
  return {low.*axis, high.*axis};
}

float ScrollView::PositionOn(Direction axis) const {
  if (!content) return 0;
  const Reach view = View(axis), whole = ContentReach(axis);
  const float hidden = whole.Length() - view.Length();
  // With a view of 400 units and content of 1000, 600 are hidden. Content that begins 150 below
  // the view is then at 0.25.
  return hidden > 0 ? (view.low - whole.low) / hidden : 0;
}

void ScrollView::SetPositionOn(Direction axis, float position) {
  if (!content) return;
  const Reach view = View(axis), whole = ContentReach(axis);
  const float hidden = whole.Length() - view.Length();
  if (hidden > 0) Shift(axis, view.low - position * hidden - whole.low);
}

float ScrollView::WayBack(Direction axis, float shift) const {
  const Reach view = View(axis), whole = ContentReach(axis);
  // These are the distances from the shifted content's ends to the view's. With a view from 0 to
  // 400 and content from 30 to 1030, `low` is -30, so the content goes back by 30.
  const float low = view.low - whole.low - shift, high = view.high - whole.high - shift;
  // Content that is smaller than the view lies at the left or at the top.
  if (whole.Length() <= view.Length()) return axis == horizontalAxis ? low : high;
  return low < 0 ? low : high > 0 ? high : 0;
}

void ScrollView::Shift(Direction axis, float by) {
  if (by == 0) return;
  Vec2 place = content->AnchoredPosition();
  place.*axis += by;
  content->SetAnchoredPosition(place);
}

void ScrollView::Drag(Direction axis, float pointer) {
  if (!Scrolls(axis)) return;
  // Counts from the grab, not from the last frame, so the resistance at an end doesn't accumulate.
  float shift = contentWhenGrabbed.*axis + pointer - grabbed.*axis - content->AnchoredPosition().*axis;
  const float back = WayBack(axis, shift);
  shift += back;
  if (elastic && back != 0) shift -= Rubber(back, View(axis).Length());
  Shift(axis, shift);
}

void ScrollView::Glide(Direction axis, float seconds) {
  if (!Scrolls(axis)) return;
  float& speed = velocity.*axis;
  const float back = WayBack(axis);
  if (elastic && std::abs(back) > arrived) {
    // Damps from 0 towards `back`, so the result is this frame's shift. `speed` is carried along,
    // and content that coasts over an end is slowed gradually.
    Shift(axis, SmoothDamp(0, back, speed, returnTime, std::numeric_limits<float>::infinity(), seconds));
    return;
  }
  // The power makes the decay independent of the frame rate: 1000 units per second become 135
  // after one second.
  speed = inertia && back == 0 ? speed * std::pow(coasting, seconds) : 0;
  if (std::abs(speed) < standstill) speed = 0;
  Shift(axis, back + speed * seconds);
  if (!elastic) Shift(axis, WayBack(axis));
}

void ScrollView::Step(float seconds) {
  if (!content || seconds <= 0) return;
  if (dragging) {
    const Vec2 now = (content->AnchoredPosition() - lastContent) / seconds;
    // At 60 frames per second this takes over a sixth of the difference, so one uneven frame
    // doesn't decide the speed at release.
    if (inertia) velocity = Lerp(velocity, now, seconds * followRate);
  } else {
    Glide(horizontalAxis, seconds);
    Glide(verticalAxis, seconds);
  }
  const Vec2 place = content->AnchoredPosition();
  if (place == lastContent) return;
  lastContent = place;
  changed.Raise(NormalizedPosition());
}

ScrollViews::ScrollViews(Run& run) {
  run.On(
      Stage::Late,
      [this, &run] {
        // Iterates over a copy, because listeners called by Step may enable or disable views and
        // so change `views`.
        const std::vector<ScrollView*> present = views;
        for (ScrollView* view : present)
          if (view->IsRunning()) Guard([&] { view->Step(run.Delta()); });
      },
      Order::First);
}

}  // namespace Vexo
