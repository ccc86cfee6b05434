#pragma once

#include <string>
#include <vector>

#include "platform/canvas/touch.h"

namespace Vexo {

class Run;

// Delivers touches to the objects that they land on. There is one per run: `Run::Current().Get<Touches>()`.
//
// One finger presses, clicks and drags. A second finger cancels that and starts a pinch. After a pinch,
// fingers are ignored until all have been lifted.
class Touches {
 public:
  explicit Touches(Run& run);

  // The window or a test calls these between frames. The mouse is finger 0.
  void Press(int finger, Vec2 position);
  void Move(int finger, Vec2 position);
  void Lift(int finger, Vec2 position);
  void Wheel(Vec2 position, float notches);

  const std::vector<Touch>& All() const { return touches; }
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

  void ProcessPinch(Touch& first, Touch& second);
  void CalculatePinchData(const Touch& first, const Touch& second);

  std::vector<Input> inputs;
  std::vector<Touch> touches;
  Vec2 pointer;
  bool open = true;

  bool pinching = false;   // true until all fingers are lifted
  bool pinchRuns = false;  // true until one of the two fingers is lifted
  Handle<Object> pinched;
  PinchEventData pinch;
  Vec2 lastSpread, lastMiddle;
};

}  // namespace Vexo
