#pragma once

#include <string>

#include "platform/base/time.h"
#include "platform/record/forward.h"

namespace Vexo::Pimlo {

// The daily pursuit in one of the player's slots.
struct PursuitGameState {
  std::string id;  // It is empty until a pursuit is drawn.
  DateTime creationDate;
  int progress = 0;  // It may be larger than the goal.
  std::string rewardId;
  bool isClaimed = false;

  // Puts a newly drawn pursuit into the slot.
  void Refresh(std::string newConfigId, DateTime now, std::string newRewardId);
  void Fields(FieldVisitor& f);
};

}  // namespace Vexo::Pimlo
