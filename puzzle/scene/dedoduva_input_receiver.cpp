/*
 * Gathers pointer events and calls from the surrounding screen into a single waiting engine event.
 * A press records finger, square and starting point; Update and OnPointerUp then pass the finger's
 * position to FollowPointer, which turns a change of square into a swap. Whatever the source, the
 * event goes through SetCurrentInputEvent into currentEvent, and ReadCurrentEvent moves it on to
 * lastEvent when a new tick begins.
 */
#include "puzzle/scene/dedoduva_input_receiver.h"

#include <cmath>

#include "engine/frame/directions.h"
#include "platform/async/run.h"
#include "platform/canvas/canvas.h"
#include "platform/canvas/touches.h"

namespace Vexo::Pimlo {

using Dedoduva::DedoduvaInputEvent;
using Dedoduva::InputEventType;

void DedoduvaInputReceiver::Fields(FieldVisitor& f) { f.Each(NAMED(camera, board)); }

void DedoduvaInputReceiver::Init() {
  lastTick = 0;
  lastEvent = currentEvent = Dedoduva::noInput;
}

DedoduvaInputEvent DedoduvaInputReceiver::ReadCurrentEvent(int tick) {
  // Init sets lastTick to 0, so a read at tick 0 returns noInput and leaves a waiting event for
  // tick 1.
  if (tick > lastTick) {
    lastTick = tick;
    lastEvent = std::exchange(currentEvent, Dedoduva::noInput);
  }
  return lastEvent;
}

void DedoduvaInputReceiver::AddTurns(int amount, const std::vector<BlasterType>& bonuses) {
  std::vector<int> numbers;
  for (BlasterType bonus : bonuses) numbers.push_back(static_cast<int>(bonus));
  SetCurrentInputEvent({.inputType = InputEventType::AddTurns,
                        .position = nullCoords,
                        .value = amount,
                        .turnsBonuses = std::move(numbers)});
}

void DedoduvaInputReceiver::SetPowerUpInput(Dedoduva::PowerUpType powerUp) {
  SetCurrentInputEvent({.inputType = InputEventType::SelectPowerUp,
                        .position = nullCoords,
                        .value = static_cast<int>(powerUp)});
}

void DedoduvaInputReceiver::TriggerSkip() {
  SetCurrentInputEvent({.inputType = InputEventType::Skip, .position = nullCoords});
}

void DedoduvaInputReceiver::OnPointerDown(const Touch& touch) {
  pointerDown.Raise();
  finger = touch.finger;
  selectedCoords = CellAt(touch.position);
  swipeStart = touch.position;
  isPointerValid = true;
}

void DedoduvaInputReceiver::OnPointerUp(const Touch& touch) {
  if (touch.finger != finger) return;
  // A quick finger leaves its square and is lifted within one frame.
  if (isPointerValid && !touch.cancelled) FollowPointer(touch.position);
  // A swap has cleared the flag already, so the release after it adds no tap. A cancelled touch
  // clears it too, but sends nothing.
  if (std::exchange(isPointerValid, false) && !touch.cancelled)
    SetCurrentInputEvent({.inputType = InputEventType::Selection, .position = selectedCoords});
}

void DedoduvaInputReceiver::Update() {
  const Touch* touch = isPointerValid ? Run::Current().Get<Touches>().Find(finger) : nullptr;
  if (touch) FollowPointer(touch->position);
}

void DedoduvaInputReceiver::FollowPointer(Vec2 pointer) {
  const Cell now = CellAt(pointer);
  // A finger that slides off the screen has no square and keeps its press, so it can still swap
  // when it comes back.
  if (now == nullCoords || now == selectedCoords) return;
  // The swap names the pressed square and a direction, not the square reached, so a fast finger
  // that jumps several squares still swaps with a neighbour. A movement of (80, 10) pixels is what
  // decides the direction, not the difference of the cells.
  SetCurrentInputEvent({.inputType = InputEventType::Swap,
                        .position = selectedCoords,
                        .direction = Dedoduva::ToCardinalDirection(pointer - swipeStart)});
  isPointerValid = false;
  selectedCoords = nullCoords;
}

void DedoduvaInputReceiver::SetCurrentInputEvent(DedoduvaInputEvent event) {
  // Bought turns hold off other events only until ReadCurrentEvent takes them and leaves noInput
  // behind.
  if (currentEvent.inputType != InputEventType::AddTurns) currentEvent = std::move(event);
}

Cell DedoduvaInputReceiver::CellAt(Vec2 screenPoint) const {
  const Vec2 screen = Run::Current().Get<Canvases>().ScreenSize();
  if (!Rect{0, 0, screen.x, screen.y}.Contains(screenPoint)) return nullCoords;
  const Vec3 cell = board->ToLocal(camera->ScreenToWorld({screenPoint, -camera->Owner().LocalPosition().z}));
  // Squares are centred on whole coordinates, so 2.4 belongs to column 2 and 2.6 to column 3.
  return {static_cast<std::int32_t>(std::nearbyint(cell.x)),
          static_cast<std::int32_t>(std::nearbyint(cell.y))};
}

}  // namespace Vexo::Pimlo
