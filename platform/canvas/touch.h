#pragma once

#include <array>

#include "platform/base/vector.h"
#include "platform/scene/object.h"

namespace Vexo {

// A Touch describes one finger. A component receives touches by implementing the handler interfaces below.

enum class TouchPhase { Began, Moved, Stationary, Ended };

// A finger on the screen, or the mouse while its button is held. Points are pixels from the lower left
// corner.
struct Touch {
  int finger = 0;
  TouchPhase phase = TouchPhase::Began;
  Vec2 position;
  Vec2 pressPosition;
  Vec2 delta;              // since the last frame
  Handle<Object> under;    // the object under the finger
  Handle<Object> pressed;  // the object that got OnPointerDown, until it gets OnPointerUp
  Handle<Object> clicked;  // the object that is clicked if the finger is lifted over it
  Handle<Object> dragged;  // the object that a movement drags, or would drag
  bool dragging = false;
  bool cancelled = false;  // the press ended without the finger being lifted
  bool idle = false;       // the finger is ignored until it is lifted
};

// Describes a gesture with two fingers.
struct PinchEventData {
  std::array<Touch, 2> touches;
  float pinchFactor = 1;  // their distance divided by that at the last update
  Vec2 moveDelta;         // how far their midpoint has moved since the last update

  Vec2 Position() const { return (touches[0].position + touches[1].position) / 2; }
};

// An event goes to the object that the touch has landed on, or else to its nearest ancestor that has an
// enabled component with the matching handler.
class IPointerDownHandler {
 public:
  virtual ~IPointerDownHandler() = default;
  virtual void OnPointerDown(const Touch& touch) = 0;
};

// This event goes to the object that was pressed, wherever the finger is now.
class IPointerUpHandler {
 public:
  virtual ~IPointerUpHandler() = default;
  virtual void OnPointerUp(const Touch& touch) = 0;
};

// A click is a press and a release over the same object.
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

// Receives the mouse wheel. One notch is 1, and turning away from the player is positive.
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

}  // namespace Vexo
