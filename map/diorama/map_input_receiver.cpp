#include "map/diorama/map_input_receiver.h"

#include "platform/async/run.h"

namespace Vexo::Pimlo {

static constexpr float scrollSpeed = 0.1f;
static constexpr float scrollTimeoutSeconds = 0.2f;

void MapInputReceiver::Disabled() {
  isDragging = false;
  scrollTimeout.End();
}

void MapInputReceiver::OnPointerClick(const Touch& touch) {
  if (!isDragging) tap.Raise(touch.position);
}

void MapInputReceiver::OnBeginDrag(const Touch& touch) {
  isDragging = true;
  beginMove.Raise();
  move.Raise(touch.pressPosition, touch.position);
}

void MapInputReceiver::OnDrag(const Touch& touch) {
  move.Raise(touch.position - touch.delta, touch.position);
}

void MapInputReceiver::OnEndDrag(const Touch&) {
  if (std::exchange(isDragging, false)) endMove.Raise();
}

void MapInputReceiver::OnPinch(const PinchEventData& pinch) {
  zoom.Raise(pinch.pinchFactor, pinch.Position() - pinch.moveDelta, pinch.Position());
}

void MapInputReceiver::OnScroll(const Touch& mouse, float notches) {
  zoom.Raise(1 + notches * scrollSpeed, mouse.position - mouse.delta, mouse.position);
  scrollTimeout.End();
  scrollTimeout.Run(EndZoomSoon());
}

// A mouse wheel reports no end of a gesture, so a short pause counts as one.
Task<> MapInputReceiver::EndZoomSoon() {
  co_await Seconds(scrollTimeoutSeconds);
  endZoom.Raise();
}

void EventMapInteraction::Interact() {
  for (const Handle<TweenSet>& target : targets) target->Restart();
}

}  // namespace Vexo::Pimlo
