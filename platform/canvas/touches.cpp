/*
 * Turns queued finger and wheel input into calls of the handler interfaces, once per frame in the
 * input stage. ReadInputs brings `touches` up to date, and HandleFinger then takes each finger
 * through press, drag and release. Two fingers over the same pinch listener leave that path: both
 * become idle, and ContinuePinch reports them together. Handlers may close the gate in the middle
 * of this, so state is cleared before they are told and checked again afterwards.
 */
#include "platform/canvas/touches.h"

#include <algorithm>

#include "platform/async/guard.h"
#include "platform/async/run.h"
#include "platform/canvas/canvas.h"
#include "platform/scene/component.h"

namespace Vexo {
namespace {

constexpr float dragBegins = 10;  // units

template <class Handler>
Handler* HandlerOn(const Object& object) {
  // The handler interfaces don't derive from Component, so dynamic_cast looks for them across the
  // class hierarchy. The first running component that has the interface wins.
  for (const std::unique_ptr<Component>& component : object.Components())
    if (auto* handler = dynamic_cast<Handler*>(component.get()); handler && component->IsRunning())
      return handler;
  return nullptr;
}

// The object itself, or the nearest one above it that listens.
template <class Handler>
Object* ListenerFor(const Handle<Object>& object) {
  for (Object* above = object.Get(); above; above = above->Parent())
    if (HandlerOn<Handler>(*above)) return above;
  return nullptr;
}

// Tells one object, if it is still there and listens.
template <class Handler, class Tell>
void TellOnly(const Handle<Object>& object, Tell tell) {
  // Looks the handler up again at each call, since an earlier handler may have removed the object
  // or disabled its component.
  Handler* handler = object ? HandlerOn<Handler>(*object) : nullptr;
  if (handler) Guard([&] { tell(*handler); });
}

template <class Handler, class Tell>
void TellUpwards(const Handle<Object>& object, Tell tell) {
  TellOnly<Handler>(ListenerFor<Handler>(object), tell);
}

}  // namespace

Touches::Touches(Run& run) {
  run.On(Stage::Input, [this] { Update(); });
}

// These four calls just queue the input; no handler hears of it before the next Update.
void Touches::Press(int finger, Vec2 position) { inputs.push_back({Action::Press, finger, position}); }
void Touches::Move(int finger, Vec2 position) { inputs.push_back({Action::Move, finger, position}); }
void Touches::Lift(int finger, Vec2 position) { inputs.push_back({Action::Lift, finger, position}); }
void Touches::Wheel(Vec2 position, float notches) { inputs.push_back({Action::Wheel, 0, position, notches}); }

void Touches::SetOpen(bool on) {
  if (open == on) return;
  // Is set before anyone is told, so a handler that closes the gate again returns at once.
  open = on;
  if (open) return;
  if (pinchRuns) {
    pinchRuns = false;
    TellUpwards<IEndPinchHandler>(pinched, [&](IEndPinchHandler& handler) { handler.OnEndPinch(pinch); });
  }
  for (std::size_t i = 0; i < touches.size(); ++i) {
    Cancel(touches[i]);
    // An idle finger stays ignored until it is lifted, so reopening the gate doesn't revive an old
    // press.
    touches[i].idle = true;
  }
}

std::string Touches::WhatHinders(const Object& object, Vec2 point) const {
  const std::string name = "\"" + object.Path() + "\" ";
  if (!object.IsActive()) return name + "is not active";
  if (!open) return name + "can't be touched while the gate is closed";
  const Object* found = Run::Current().Get<Canvases>().At(point);
  if (!found) return name + "takes no touch at its middle";
  // A hit on a descendant counts as a hit on the object. If an ancestor is hit instead, the object
  // itself takes no touch; anything else covers it.
  if (found == &object || found->IsBelow(object)) return {};
  return name + (object.IsBelow(*found) ? "takes no touch" : "is covered by \"" + found->Path() + "\"");
}

const Touch* Touches::Find(int finger) const {
  const auto found = std::ranges::find(touches, finger, &Touch::finger);
  return found == touches.end() ? nullptr : &*found;
}

void Touches::Update() {
  ReadInputs();
  for (Touch& touch : touches) HandleFinger(touch);
  // Must come before ended fingers are erased, because ContinuePinch looks up both of its fingers
  // and expects to find them.
  if (pinchRuns) ContinuePinch();
  std::erase_if(touches, [](const Touch& touch) { return touch.phase == TouchPhase::Ended; });
}

// What a finger does after it has begun or ended waits for the next frame. So even the quickest swipe is
// first seen at the point where it began.
void Touches::ReadInputs() {
  for (Touch& touch : touches) {
    touch.phase = TouchPhase::Stationary;
    touch.delta = {};
  }
  std::vector<Input> later;
  for (const Input& input : std::exchange(inputs, {})) {
    if (input.action == Action::Wheel) {
      TurnWheel(input);
      continue;
    }
    const auto touch = std::find_if(touches.begin(), touches.end(),
                                    [&](const Touch& t) { return t.finger == input.finger; });
    // Once one input of a finger waits, its later ones wait too, which keeps their order. If
    // press, move and lift arrive together, this frame sees the press and the next one both the
    // move and the lift.
    const bool waits = std::any_of(later.begin(), later.end(),
                                   [&](const Input& other) { return other.finger == input.finger; });
    const bool began = touch != touches.end() && touch->phase == TouchPhase::Began;
    const bool ended = touch != touches.end() && touch->phase == TouchPhase::Ended;
    if (waits || began || ended) {
      later.push_back(input);
      continue;
    }
    // Is also updated by a mouse that moves without a button held, which has no entry in
    // `touches`.
    pointer = input.position;
    if (touch == touches.end()) {
      if (input.action == Action::Press)
        touches.push_back(
            {.finger = input.finger, .position = input.position, .pressPosition = input.position});
      continue;
    }
    touch->delta += input.position - touch->position;
    touch->position = input.position;
    if (input.action == Action::Lift) touch->phase = TouchPhase::Ended;
    // Tests for Stationary so that a lift in the same frame keeps its phase Ended.
    if (touch->phase == TouchPhase::Stationary && touch->delta != Vec2()) touch->phase = TouchPhase::Moved;
  }
  inputs = std::move(later);
}

void Touches::TurnWheel(const Input& input) const {
  if (!open) return;
  Touch mouse{.phase = TouchPhase::Stationary, .position = input.position};
  mouse.under = Run::Current().Get<Canvases>().At(input.position);
  TellUpwards<IScrollHandler>(mouse.under,
                              [&](IScrollHandler& handler) { handler.OnScroll(mouse, input.notches); });
}

void Touches::HandleFinger(Touch& touch) {
  if (!open) touch.idle = true;
  touch.under = Run::Current().Get<Canvases>().At(touch.position);
  // Idle fingers have no press or drag left to finish, so even their lifting tells nobody.
  if (touch.idle || (touch.phase == TouchPhase::Began && JoinPinch(touch))) return;
  if (touch.phase == TouchPhase::Began) Begin(touch);
  // Comes before End, so that a last movement in the frame of the lift still reaches the dragged
  // object.
  if (touch.delta != Vec2()) Drag(touch);
  if (touch.phase == TouchPhase::Ended) End(touch);
}

void Touches::Begin(Touch& touch) {
  const Handle<Object> pressed = ListenerFor<IPointerDownHandler>(touch.under);
  touch.dragged = ListenerFor<IDragHandler>(touch.under);
  if (pressed && pressed == touch.dragged && IsHeldByAnother(touch)) {
    touch.dragged = nullptr;  // A slider follows the finger that has pressed it first.
    return;
  }
  bool hasStopped = false;
  TellOnly<IHoldHandler>(touch.dragged, [&](IHoldHandler& handler) { hasStopped = handler.OnHold(touch); });
  // `dragged` is kept when the hold has stopped something, so the finger can still drag the
  // content but presses and clicks nothing. `idle` is set here if the handler has closed the gate.
  if (hasStopped || touch.idle) return;

  touch.clicked = ListenerFor<IPointerClickHandler>(touch.under);
  // Without a listener for the press, the clickable object counts as pressed. JoinPinch later uses
  // it as the finger's starting point.
  touch.pressed = pressed ? pressed : touch.clicked;
  TellOnly<IPointerDownHandler>(touch.pressed,
                                [&](IPointerDownHandler& handler) { handler.OnPointerDown(touch); });
}

void Touches::Drag(Touch& touch) {
  if (!touch.dragged) return;
  if (!touch.dragging) {
    // Converts canvas units to pixels. On a screen with twice as many pixels as Canvas::height, a
    // drag begins after 20 pixels.
    const float pixels = Run::Current().Get<Canvases>().ScreenSize().y / Canvas::height;
    if ((touch.position - touch.pressPosition).Length() < dragBegins * pixels) return;
    // One object follows one finger at a time. A second finger keeps trying, after every further
    // 10 units, until the first lets go.
    touch.dragging = !IsHeldByAnother(touch);
    if (touch.dragging)
      TellOnly<IDragHandler>(touch.dragged, [&](IDragHandler& handler) { handler.OnBeginDrag(touch); });
    else
      touch.pressPosition = touch.position;  // From here it may take over when the other finger leaves.
    // Whoever else was pressed, like a button in a list, is let go.
    if (!(touch.pressed == touch.dragged)) {
      touch.clicked = nullptr;
      Release(touch);
    }
  }
  // Asks again, because a handler called above may have closed the gate and so ended the drag.
  if (touch.dragging)
    TellOnly<IDragHandler>(touch.dragged, [&](IDragHandler& handler) { handler.OnDrag(touch); });
}

void Touches::End(Touch& touch) {
  Release(touch);
  // Is read after Release: if the handler of OnPointerUp closes the gate, Cancel has cleared
  // `clicked` and no click follows.
  const Handle<Object> clicked = std::exchange(touch.clicked, nullptr);
  if (clicked && ListenerFor<IPointerClickHandler>(touch.under) == clicked.Get()) {
    // Two fingers on one button are one click.
    for (Touch& other : touches)
      if (other.clicked == clicked) other.clicked = nullptr;
    TellOnly<IPointerClickHandler>(clicked,
                                   [&](IPointerClickHandler& handler) { handler.OnPointerClick(touch); });
  }
  EndDrag(touch);
}

void Touches::Cancel(Touch& touch) {
  // Is set first, so that the handlers of the release and of the drag's end can see that the
  // finger wasn't lifted. Callers set `idle` themselves.
  touch.cancelled = true;
  touch.clicked = nullptr;
  Release(touch);
  EndDrag(touch);
}

void Touches::Release(Touch& touch) {
  // Clears the handle before telling, so each press gets at most one OnPointerUp, even if the
  // handler causes a Cancel.
  const Handle<Object> pressed = std::exchange(touch.pressed, nullptr);
  TellOnly<IPointerUpHandler>(pressed, [&](IPointerUpHandler& handler) { handler.OnPointerUp(touch); });
}

void Touches::EndDrag(Touch& touch) {
  const Handle<Object> dragged = std::exchange(touch.dragged, nullptr);
  if (touch.dragging)
    TellOnly<IDragHandler>(dragged, [&](IDragHandler& handler) { handler.OnEndDrag(touch); });
  touch.dragging = false;
  // Follows every hold, whether or not it became a drag, and comes after OnEndDrag.
  TellOnly<IHoldHandler>(dragged, [&](IHoldHandler& handler) { handler.OnLetGo(touch); });
}

bool Touches::IsHeldByAnother(const Touch& touch) const {
  return std::ranges::any_of(touches, [&](const Touch& other) {
    // A finger that merely rests on the object, without dragging or having pressed it, doesn't
    // hold it.
    return &other != &touch && other.dragged && other.dragged == touch.dragged &&
           (other.dragging || other.pressed == other.dragged);
  });
}

bool Touches::JoinPinch(Touch& touch) {
  const Object* listener = ListenerFor<IPinchHandler>(touch.under);
  // Idle fingers count as well. When one finger of a pinch is lifted, the other stays idle, and a
  // new finger beside it starts the next pinch.
  const auto first = std::ranges::find_if(touches, [&](const Touch& other) {
    return &other != &touch && other.phase != TouchPhase::Ended &&
           ListenerFor<IPinchHandler>(other.pressed ? other.pressed : other.under) == listener;
  });
  if (!listener || first == touches.end()) return false;
  touch.idle = true;
  if (pinchRuns) return true;  // A third finger does nothing.

  // Must be stored before Cancel, which clears `pressed`.
  pinched = first->pressed ? first->pressed : first->under;
  Cancel(*first);
  first->idle = true;
  if (!open) return true;  // Whoever was told of the end has closed the gate.
  pinchRuns = true;
  // Without an earlier spread the factor becomes 1. The movement is cleared below, because
  // `lastMiddle` may still come from an earlier pinch.
  lastSpread = {};
  CalculatePinchData(*first, touch);
  pinch.moveDelta = {};
  TellUpwards<IBeginPinchHandler>(pinched, [&](IBeginPinchHandler& handler) { handler.OnBeginPinch(pinch); });
  return true;
}

void Touches::ContinuePinch() {
  const Touch &first = *Find(pinch.touches[0].finger), &second = *Find(pinch.touches[1].finger);
  const auto either = [&](TouchPhase phase) { return first.phase == phase || second.phase == phase; };
  // The pinch began in this frame, and OnBeginPinch has already reported it.
  if (either(TouchPhase::Began)) return;
  if (either(TouchPhase::Ended)) {
    pinchRuns = false;
    CalculatePinchData(first, second);
    TellUpwards<IEndPinchHandler>(pinched, [&](IEndPinchHandler& handler) { handler.OnEndPinch(pinch); });
  } else if (either(TouchPhase::Moved)) {
    CalculatePinchData(first, second);
    TellUpwards<IPinchHandler>(pinched, [&](IPinchHandler& handler) { handler.OnPinch(pinch); });
  }
}

void Touches::CalculatePinchData(const Touch& first, const Touch& second) {
  const Vec2 spread = second.position - first.position, middle = (first.position + second.position) / 2;
  const float before = lastSpread.Length();
  // The factor compares with the last update, not with the beginning, so listeners multiply the
  // factors. Distances of 200, 220 and 242 give 1.1 twice, together 1.21. Fingers that were on one
  // point give 1 instead of a division by zero.
  pinch = {{first, second}, before > 0 ? spread.Length() / before : 1, middle - lastMiddle};
  lastSpread = spread;
  lastMiddle = middle;
}

}  // namespace Vexo
