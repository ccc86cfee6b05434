#include "puzzle/stage/stage_trigger.h"

#include <algorithm>
#include <stdexcept>

namespace Vexo::Pimlo {

using Dedoduva::GeneralStageEvent;
using Dedoduva::GoalConfig;

// Returns what counts as 100 % of an event's value.
static int TargetOf(EnumValue event, int levelTurns, const std::vector<GoalConfig>& goals) {
  if (const auto type = event.As<Dedoduva::GoalType>()) {
    const auto goal = std::ranges::find(goals, *type, &GoalConfig::type);
    if (goal == goals.end()) throw NotFound("The level has no goal " + event.Name());
    return goal->amount;
  }
  if (!event.Is<GeneralStageEvent>()) return 0;
  if (event == GeneralStageEvent::Turn) return levelTurns;
  if (event == GeneralStageEvent::GoalComplete) return static_cast<int>(goals.size());
  if (event != GeneralStageEvent::AllGoal)
    throw Error("Invalid target requested! (enumValue=" + event.Name() + ")");
  int sum = 0;
  for (const GoalConfig& goal : goals) sum += goal.amount;
  return sum;
}

StageActorTrigger::StageActorTrigger(StageActorTriggerConfig triggerConfig, int levelTurns,
                                     const std::vector<GoalConfig>& goals)
    : config(std::move(triggerConfig)), thresholdValue(config.thresholdValue) {
  if (!config.isPercentage || config.thresholdOperator == TriggerOperator::Any) return;
  const float onePercent = static_cast<float>(TargetOf(config.triggerEnum, levelTurns, goals)) / 100;
  thresholdValue = static_cast<int>(static_cast<float>(thresholdValue) * onePercent);
}

bool StageActorTrigger::DoesTrigger(EnumValue event, int currentValue) {
  if ((isTriggered && !config.fireAlways) || event != config.triggerEnum) return false;
  isTriggered = Meets(currentValue);
  return isTriggered;
}

bool StageActorTrigger::Meets(int currentValue) const {
  switch (config.thresholdOperator) {
    case TriggerOperator::Any:
      return true;
    case TriggerOperator::Equal:
      return currentValue == thresholdValue;
    case TriggerOperator::GreaterOrEqual:
      return currentValue >= thresholdValue;
    case TriggerOperator::LessOrEqual:
      return currentValue <= thresholdValue;
  }
  throw std::out_of_range("No fitting trigger " + NameOf(config.thresholdOperator));
}

}  // namespace Vexo::Pimlo
