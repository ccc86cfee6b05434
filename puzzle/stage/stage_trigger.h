#pragma once

#include "engine/frame/level/level_config.h"
#include "puzzle/stage/stage_config.h"

namespace Vexo::Pimlo {

// Decides, for one attempt, at which events of the puzzle an actor reacts.
class StageActorTrigger {
 public:
  // A threshold in per cent is taken of the level's turns, or of its goals in the colours of this attempt. A
  // percentage is an error for an event that has no such total.
  StageActorTrigger(StageActorTriggerConfig triggerConfig, int levelTurns,
                    const std::vector<Dedoduva::GoalConfig>& goals);

  // `currentValue` comes with the event: the turns that are left, or what the goals still lack.
  bool DoesTrigger(EnumValue event, int currentValue);

  StageActorTriggerConfig config;

 private:
  bool Meets(int currentValue) const;

  int thresholdValue;
  bool isTriggered = false;
};

}  // namespace Vexo::Pimlo
