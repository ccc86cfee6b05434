#pragma once

#include <array>

#include "platform/base/vector.h"
#include "platform/scene/object.h"

namespace Vexo::Platform {

enum class TouchPhase { Began, Moved, Stationary, Ended };

// A finger on the screen, or the mouse while its button is held. Points are pixels from the lower left
// corner.
struct Touch {
  int finger = 0;
  TouchPhase phase = TouchPhase::Began;
  Vec2 position;
  Vec2 pressPosition;
  Vec2 delta;              // since the last frame
  Handle<Object> under;    // what lies below it
  Handle<Object> pressed;  // what was told of the press, until it is told of its end
  Handle<Object> clicked;  // what a release over it would click
  Handle<Object> dragged;  // what a movement drags, or would drag
  bool dragging = false;
  bool cancelled = false;  // the press ended without the finger being lifted
  bool idle = false;       // does nothing more until it was lifted
};

// Two fingers at once.
struct PinchEventData {
  std::array<Touch, 2> touches;
  float pinchFactor = 1;  // their distance, as a multiple of that at the last update
  Vec2 moveDelta;         // of the point between them, since the last update

  Vec2 Position() const { return (touches[0].position + touches[1].position) / 2; }
};

// What components can listen to. An event goes to the object that the touch has landed on, or to the nearest
// one above it with an enabled component that has the hook.
class IPointerDownHandler {
 public:
  virtual ~IPointerDownHandler() = default;
  virtual void OnPointerDown(const Touch& touch) = 0;
};

// Goes to the object that was pressed, wherever the finger is now.
class IPointerUpHandler {
 public:
  virtual ~IPointerUpHandler() = default;
  virtual void OnPointerUp(const Touch& touch) = 0;
};

// Pressed and released over the same object.
class IPointerClickHandler {
 public:
  virtual ~IPointerClickHandler() = default;
  virtual void OnPointerClick(const Touch& touch) = 0;
};

// A press becomes a drag when the finger has moved by 10 units.
class IDragHandler {
 public:
  virtual ~IDragHandler() = default;
  virtual void OnBeginDrag(const Touch&) {}
  virtual void OnDrag(const Touch& touch) = 0;
  virtual void OnEndDrag(const Touch&) {}
};

// The mouse's wheel; one notch is 1, away from the player is positive.
class IScrollHandler {
 public:
  virtual ~IScrollHandler() = default;
  virtual void OnScroll(const Touch& mouse, float notches) = 0;
};

class IBeginPinchHandler {
 public:
  virtual ~IBeginPinchHandler() = default;
  virtual void OnBeginPinch(const PinchEventData& pinch) = 0;
};

class IPinchHandler {
 public:
  virtual ~IPinchHandler() = default;
  virtual void OnPinch(const PinchEventData& pinch) = 0;
};

class IEndPinchHandler {
 public:
  virtual ~IEndPinchHandler() = default;
  virtual void OnEndPinch(const PinchEventData& pinch) = 0;
};

}  // namespace Vexo::Platform
