#pragma once

#include <string>
#include <vector>

#include "platform/canvas/touch.h"

namespace Vexo {

class Run;

// A component that can be dragged may implement this, too. It is told of each finger that is laid on its
// object, or on something within it, and may drag it from there.
class IHoldHandler {
 public:
  virtual ~IHoldHandler() = default;
  // Returns true when this has stopped a movement: the finger then presses and clicks nothing.
  virtual bool OnHold(const Touch& touch) = 0;
  // The finger has left again, whether it has dragged the object or not.
  virtual void OnLetGo(const Touch& touch) = 0;
};

// Delivers touches to the objects that they land on. There is one per run: `Run::Current().Get<Touches>()`.
//
// Each finger presses, clicks and drags for itself. Only where two fingers touch something that listens for
// pinches do they make a pair: what the first one did there is cancelled, and a pinch starts. A finger that
// has pinched does nothing else until it is lifted. An object is dragged by one finger at a time.
class Touches {
 public:
  explicit Touches(Run& run);

  // The window or a test calls these between frames. The mouse is finger 0.
  void Press(int finger, Vec2 position);
  void Move(int finger, Vec2 position);
  void Lift(int finger, Vec2 position);
  void Wheel(Vec2 position, float notches);

  const std::vector<Touch>& All() const { return touches; }
  // Returns null when this finger is not on the screen.
  const Touch* Find(int finger) const;
  // The last position of a finger or the mouse.
  Vec2 Pointer() const { return pointer; }

  // While this input gate is closed, no object receives touches. Closing it ends presses and drags, and a
  // finger that stays on the screen is ignored until it is lifted.
  bool IsOpen() const { return open; }
  void SetOpen(bool on);

  // Explains why a touch at this point would not reach the object. The text is empty when it would.
  std::string WhatHinders(const Object& object, Vec2 point) const;

 private:
  enum class Action { Press, Move, Lift, Wheel };
  struct Input {
    Action action;
    int finger;
    Vec2 position;
    float notches = 0;
  };

  void Update();
  void ReadInputs();
  void TurnWheel(const Input& input) const;

  void HandleFinger(Touch& touch);
  void Begin(Touch& touch);
  void Drag(Touch& touch);
  void End(Touch& touch);
  // Cancels the finger's press or drag.
  void Cancel(Touch& touch);
  void Release(Touch& touch);
  void EndDrag(Touch& touch);
  // Whether another finger has hold of the object that this one would drag.
  bool IsHeldByAnother(const Touch& touch) const;

  // Makes a pair of the finger that has just landed and one that touches the same thing. Returns false when
  // it stays alone.
  bool JoinPinch(Touch& touch);
  void ContinuePinch();
  void CalculatePinchData(const Touch& first, const Touch& second);

  std::vector<Input> inputs;
  std::vector<Touch> touches;
  Vec2 pointer;
  bool open = true;

  bool pinchRuns = false;  // until one of the two fingers is lifted
  Handle<Object> pinched;
  PinchEventData pinch;  // names the two fingers
  Vec2 lastSpread, lastMiddle;
};

}  // namespace Vexo
