#pragma once

#include "engine/entities/contexts.h"
#include "engine/frame/ports.h"

namespace Vexo::Dedoduva {

// A bot that makes the move that the hint suggests as soon as the board rests.
class HintPlayer : public IDedoduvaInputProvider {
 public:
  void Init() override {}
  DedoduvaInputEvent ReadCurrentEvent(int tick) override;

  // Set this to the engine's context once the engine exists.
  DedoduvaContext* context = nullptr;
  int moves = 0;

 private:
  DedoduvaInputEvent FollowHint();

  DedoduvaInputEvent secondTap = noInput;
  int nextMove = 0;  // the earliest tick for the next move
};

}  // namespace Vexo::Dedoduva
