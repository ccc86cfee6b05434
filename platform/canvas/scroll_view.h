#pragma once

#include <vector>

#include "platform/base/event.h"
#include "platform/canvas/graphic.h"
#include "platform/canvas/touches.h"

namespace Vexo {

class Run;

// Lets the player drag content that is larger than the view. The content coasts when it is released in
// motion, until a finger is laid on it, and springs back when it is pulled beyond an end. Positions run from
// 0 to 1, left to right and bottom to top; they leave that range while the content is pulled beyond an end.
class ScrollView : public Viewport,
                   public TouchArea,
                   public IHoldHandler,
                   public IDragHandler,
                   public IScrollHandler {
 public:
  void Fields(FieldVisitor& f) override;

  Object* Content() const { return content.Get(); }

  // The velocity of the content, in units per second.
  Vec2 Velocity() const { return velocity; }
  void SetVelocity(Vec2 newVelocity) { velocity = newVelocity; }
  void Stop() { velocity = {}; }

  // The position is 0 on an axis along which nothing can scroll.
  Vec2 NormalizedPosition() const { return {PositionOn(horizontalAxis), PositionOn(verticalAxis)}; }
  void SetHorizontalPosition(float position) { SetPositionOn(horizontalAxis, position); }
  void SetVerticalPosition(float position) { SetPositionOn(verticalAxis, position); }

  bool OnHold(const Touch& touch) override;
  void OnBeginDrag(const Touch& touch) override;
  void OnDrag(const Touch& touch) override;
  void OnEndDrag(const Touch& touch) override;
  void OnLetGo(const Touch& touch) override;
  void OnScroll(const Touch& mouse, float notches) override;

  Event<Vec2> changed;  // passes the new normalized position
  Event<> beginDrag, endDrag;
  // A finger was laid on the list. A listener that stops a movement of its own sets the flag, and the finger
  // clicks nothing. `letGo` follows when the finger is lifted, after `endDrag` if there was a drag.
  Event<bool&> held;
  Event<> letGo;

 protected:
  void Enabled() override;
  void Disabled() override;

 private:
  friend class ScrollViews;

  using Direction = float Vec2::*;
  static constexpr Direction horizontalAxis = &Vec2::x, verticalAxis = &Vec2::y;

  // The range that the content or the view covers on one axis.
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
  Vec2 lastContent;                  // the content's position in the last frame
};

// Moves all scroll views of a run. That happens after tweens and animators, and before the late updates.
class ScrollViews {
 public:
  explicit ScrollViews(Run& run);

 private:
  friend class ScrollView;

  std::vector<ScrollView*> views;
};

}  // namespace Vexo
