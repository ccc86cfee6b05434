#pragma once

#include <string>
#include <vector>

#include "platform/canvas/touch.h"

namespace Vexo::Platform {

class Run;

// Brings touches to the objects they land on. There is one per run: `Run::Current().Get<Touches>()`.
//
// One finger presses, clicks and drags. A second one ends whatever they were at, and the two become a pinch;
// after it a finger does nothing until all have been lifted.
class Touches {
 public:
  explicit Touches(Run& run);

  // For the window, or a test in its place, between frames. The mouse is finger 0.
  void Press(int finger, Vec2 position);
  void Move(int finger, Vec2 position);
  void Lift(int finger, Vec2 position);
  void Wheel(Vec2 position, float notches);

  const std::vector<Touch>& All() const { return touches; }
  // Where the last finger or the mouse was.
  Vec2 Pointer() const { return pointer; }

  // The gate: while it is closed no object is told of anything. Closing it ends presses and drags; a finger
  // that stays on the screen is of no use until it was lifted.
  bool IsOpen() const { return open; }
  void SetOpen(bool on);

  // Why a touch at this point would not reach the object; empty when it would.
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
  // Takes back what a finger was doing.
  void Cancel(Touch& touch);
  void Release(Touch& touch);
  void EndDrag(Touch& touch);

  void HandlePinch(Touch& first, Touch& second);
  void MeasurePinch(const Touch& first, const Touch& second);

  std::vector<Input> inputs;
  std::vector<Touch> touches;
  Vec2 pointer;
  bool open = true;

  bool pinching = false;   // until all fingers are lifted
  bool pinchRuns = false;  // until one of the two is
  Handle<Object> pinched;
  PinchEventData pinch;
  Vec2 lastSpread, lastMiddle;
};

}  // namespace Vexo::Platform
