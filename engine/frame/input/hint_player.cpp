#include "engine/frame/input/hint_player.h"

#include <utility>

namespace Vexo::Dedoduva {

DedoduvaInputEvent HintPlayer::ReadCurrentEvent(int tick) {
  if (secondTap.inputType != InputEventType::None) return std::exchange(secondTap, noInput);
  if (!context || tick < nextMove || context->BusyFlag().isBusy || !context->HasHint()) return noInput;
  constexpr int ticksUntilBusy = 5;  // the board notices the move a little later
  nextMove = tick + ticksUntilBusy;
  return FollowHint();
}

DedoduvaInputEvent HintPlayer::FollowHint() {
  const DedoduvaEntity* blaster = nullptr;
  for (const DedoduvaEntity* token : context->GetGroup(DedoduvaMatcher::HintTimer)) {
    const Cell cell = token->Position().VectorInt();
    if (const Direction shift = token->HintTimer().shift; shift != Direction::None) {
      ++moves;
      return {.inputType = InputEventType::Swap, .position = cell, .direction = shift};
    }
    if (!blaster && token->HasBlaster()) blaster = token;
  }
  if (!blaster) return noInput;
  ++moves;
  secondTap = {.inputType = InputEventType::Selection, .position = blaster->Position().VectorInt()};
  return secondTap;
}

}  // namespace Vexo::Dedoduva
