#pragma once

#include <vector>

#include "platform/base/event.h"
#include "platform/canvas/graphic.h"
#include "platform/canvas/touch.h"

namespace Vexo::Platform {

class Run;

// Moves a content that is larger than itself. Let go in motion it coasts, and beyond its ends it stretches
// and comes back. Positions are shares of the way: 0 at the left, 1 at the top, beyond both while it is
// stretched.
class ScrollView : public Viewport, public TouchArea, public IDragHandler, public IScrollHandler {
 public:
  void Fields(FieldVisitor& f) override;

  Object* Content() const { return content.Get(); }

  // Of the content, in units for a second.
  Vec2 Velocity() const { return velocity; }
  void SetVelocity(Vec2 newVelocity) { velocity = newVelocity; }
  void Stop() { velocity = {}; }

  // 0 in a direction in which nothing can scroll.
  Vec2 NormalizedPosition() const { return {PositionOn(horizontalAxis), PositionOn(verticalAxis)}; }
  void SetHorizontalPosition(float position) { SetPositionOn(horizontalAxis, position); }
  void SetVerticalPosition(float position) { SetPositionOn(verticalAxis, position); }

  void OnBeginDrag(const Touch& touch) override;
  void OnDrag(const Touch& touch) override;
  void OnEndDrag(const Touch& touch) override;
  void OnScroll(const Touch& mouse, float notches) override;

  Event<Vec2> changed;  // told the new position
  Event<> beginDrag, endDrag;

 protected:
  void Enabled() override;
  void Disabled() override;

 private:
  friend class ScrollViews;

  using Direction = float Vec2::*;
  static constexpr Direction horizontalAxis = &Vec2::x, verticalAxis = &Vec2::y;

  // From one end of the content, or of what is seen of it, to the other.
  struct Reach {
    float low = 0, high = 0;
    float Length() const { return high - low; }
  };
  Reach View(Direction axis) const;
  Reach ContentReach(Direction axis) const;
  float PositionOn(Direction axis) const;
  void SetPositionOn(Direction axis, float position);
  bool Scrolls(Direction axis) const { return axis == horizontalAxis ? horizontal : vertical; }

  // How far the content must go back to cover the view, once it was moved by `shift`.
  float WayBack(Direction axis, float shift = 0) const;
  void Shift(Direction axis, float by);
  void Drag(Direction axis, float pointer);
  void Glide(Direction axis, float seconds);
  void Step(float seconds);

  Handle<Object> content;
  bool horizontal = false, vertical = true;
  bool inertia = true, elastic = true;

  Vec2 velocity;
  bool dragging = false;
  Vec2 grabbed, contentWhenGrabbed;  // when the drag began
  Vec2 lastContent;                  // in the last frame
};

// Moves the scroll views of a run, after tweens and animators and before what follows them.
class ScrollViews {
 public:
  explicit ScrollViews(Run& run);

 private:
  friend class ScrollView;

  std::vector<ScrollView*> views;
};

}  // namespace Vexo::Platform
