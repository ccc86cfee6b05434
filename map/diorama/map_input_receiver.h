#pragma once

#include "platform/async/lifetime.h"
#include "platform/base/event.h"
#include "platform/canvas/touch.h"
#include "platform/motion/tween_set.h"

namespace Vexo::Pimlo {

// MapInputReceiver turns the touches on its object into taps, moves and zooms. Points are pixels of the
// screen. The object needs a TouchTarget.
class MapInputReceiver final : public Component,
                               public IPointerDownHandler,
                               public IPointerClickHandler,
                               public IDragHandler,
                               public IPinchHandler,
                               public IEndPinchHandler,
                               public IScrollHandler {
 public:
  Event<> pointerDown;
  Event<Vec2> tap;
  Event<> beginMove, endMove;
  Event<Vec2, Vec2> move;         // from, to
  Event<float, Vec2, Vec2> zoom;  // factor, from, to
  Event<> endZoom;

 private:
  void Disabled() override;
  void OnPointerDown(const Touch&) override { pointerDown.Raise(); }
  void OnPointerClick(const Touch& touch) override;
  void OnBeginDrag(const Touch& touch) override;
  void OnDrag(const Touch& touch) override;
  void OnEndDrag(const Touch& touch) override;
  void OnPinch(const PinchEventData& pinch) override;
  void OnEndPinch(const PinchEventData&) override { endZoom.Raise(); }
  void OnScroll(const Touch& mouse, float notches) override;
  Task<> EndZoomSoon();

  bool isDragging = false;
  Lifetime scrollTimeout;
};

// The base class of things in a diorama that react to a tap. The object needs a PickArea.
class MapInteraction : public Component {
 public:
  virtual void Interact() = 0;
};

// Answers a tap by playing the tweens of its targets from their start.
class EventMapInteraction final : public MapInteraction {
 public:
  void Fields(FieldVisitor& f) override { f.Each(NAMED(targets)); }
  void Interact() override;

 private:
  std::vector<Handle<TweenSet>> targets;
};

}  // namespace Vexo::Pimlo
