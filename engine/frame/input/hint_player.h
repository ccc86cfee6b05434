#pragma once

#include "engine/entities/contexts.h"
#include "engine/frame/ports.h"

namespace Vexo::Dedoduva {

// Makes the move that the hint suggests as soon as the board rests, like a player without ideas of his own.
class HintPlayer : public IDedoduvaInputProvider {
 public:
  void Init() override {}
  DedoduvaInputEvent ReadCurrentEvent(int tick) override;

  // Of the engine, which is made after its player.
  DedoduvaContext* context = nullptr;
  int moves = 0;

 private:
  DedoduvaInputEvent FollowHint();

  DedoduvaInputEvent secondTap = noInput;
  int nextMove = 0;  // not before this tick
};

}  // namespace Vexo::Dedoduva
