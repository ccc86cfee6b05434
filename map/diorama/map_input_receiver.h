#pragma once

#include "platform/async/lifetime.h"
#include "platform/base/event.h"
#include "platform/canvas/touch.h"
#include "platform/motion/tween_set.h"

namespace Vexo::Pimlo {

// MapInputReceiver turns the touches on its object into taps, moves and zooms. Points are pixels of the
// screen. The object needs a TouchTarget.
class MapInputReceiver final : public Platform::Component,
                               public Platform::IPointerDownHandler,
                               public Platform::IPointerClickHandler,
                               public Platform::IDragHandler,
                               public Platform::IPinchHandler,
                               public Platform::IEndPinchHandler,
                               public Platform::IScrollHandler {
 public:
  Platform::Event<> pointerDown;
  Platform::Event<Platform::Vec2> tap;
  Platform::Event<> beginMove, endMove;
  Platform::Event<Platform::Vec2, Platform::Vec2> move;         // from, to
  Platform::Event<float, Platform::Vec2, Platform::Vec2> zoom;  // factor, from, to
  Platform::Event<> endZoom;

 private:
  void Disabled() override;
  void OnPointerDown(const Platform::Touch&) override { pointerDown.Raise(); }
  void OnPointerClick(const Platform::Touch& touch) override;
  void OnBeginDrag(const Platform::Touch& touch) override;
  void OnDrag(const Platform::Touch& touch) override;
  void OnEndDrag(const Platform::Touch& touch) override;
  void OnPinch(const Platform::PinchEventData& pinch) override;
  void OnEndPinch(const Platform::PinchEventData&) override { endZoom.Raise(); }
  void OnScroll(const Platform::Touch& mouse, float notches) override;
  Platform::Task<> EndZoomSoon();

  bool isDragging = false;
  Platform::Lifetime scrollTimeout;
};

// The base class of things in a diorama that react to a tap. The object needs a PickArea.
class MapInteraction : public Platform::Component {
 public:
  virtual void Interact() = 0;
};

// Answers a tap by playing the tweens of its targets from their start.
class EventMapInteraction final : public MapInteraction {
 public:
  void Fields(Platform::FieldVisitor& f) override { f("targets", targets); }
  void Interact() override;

 private:
  std::vector<Platform::Handle<Platform::TweenSet>> targets;
};

}  // namespace Vexo::Pimlo
