#pragma once

#include <limits>

#include "engine/frame/ports.h"
#include "platform/base/event.h"
#include "platform/canvas/touch.h"
#include "platform/world/camera.h"
#include "puzzle/views/names.h"

namespace Vexo::Pimlo {

// Turns touches of the board, and what the player does around it, into the engine's input. A press and
// release on one square taps it; a finger that crosses into the next square swaps at once. Of several fingers
// only the one that has pressed the board last counts.
//
// One event can wait for the next tick. A later event replaces it, unless the waiting one adds bought turns.
class DedoduvaInputReceiver final : public Component,
                                    public IPointerDownHandler,
                                    public IPointerUpHandler,
                                    public Dedoduva::IDedoduvaInputProvider {
 public:
  void Fields(FieldVisitor& f) override;

  void Init() override;
  // Returns the same event to everyone who asks in the same tick.
  Dedoduva::DedoduvaInputEvent ReadCurrentEvent(int tick) override;

  void AddTurns(int amount, const std::vector<BlasterType>& bonuses);
  // `None` puts the power-up back.
  void SetPowerUpInput(Dedoduva::PowerUpType powerUp);
  // Skips the last blasters of a won level.
  void TriggerSkip();
  void SetCurrentInputEvent(Dedoduva::DedoduvaInputEvent event);

  void OnPointerDown(const Touch& touch) override;
  void OnPointerUp(const Touch& touch) override;

  Event<> pointerDown;

  // These coordinates stand for no square.
  static constexpr Cell nullCoords{std::numeric_limits<std::int32_t>::min(),
                                   std::numeric_limits<std::int32_t>::min()};

 private:
  void Update() override;
  // Swaps if the pointer has crossed into another square.
  void FollowPointer(Vec2 pointer);
  Cell CellAt(Vec2 screenPoint) const;

  Handle<Camera> camera;
  Handle<Object> board;

  int finger = 0;
  Cell selectedCoords = nullCoords;
  Vec2 swipeStart;
  bool isPointerValid = false;  // the finger may still become a tap or a swipe

  int lastTick = 0;
  Dedoduva::DedoduvaInputEvent lastEvent = Dedoduva::noInput;
  Dedoduva::DedoduvaInputEvent currentEvent = Dedoduva::noInput;
};

}  // namespace Vexo::Pimlo
