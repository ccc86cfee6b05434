#include "app/config/pursuit_config.h"

#include "app/error/crash_reporting.h"
#include "platform/record/fields.h"

namespace Vexo::Pimlo {

void PursuitConfig::Fields(FieldVisitor& f) {
  f("Id", id);
  f("Type", type);
  f("SubDefinition", subDefinition);
  f("Goal", goal);
  f("Weight", weight);
}

void PursuitConfigs::Fields(FieldVisitor& f) {
  f("Pursuits", pursuits);
  f("RewardIds", rewardIds);
  f("RefreshHour", refreshHour);
  f("PursuitCount", pursuitCount);
}

void PursuitConfigs::AfterRead() {
  std::erase_if(pursuits, [](const PursuitConfig& pursuit) {
    if (pursuit.type != PursuitType::None && pursuit.type != PursuitType::Levels) return false;
    CrashlyticsHelper::LogToCrashlytics("Left out the pursuit '" + pursuit.id + "': nothing counts its type");
    return true;
  });
}

}  // namespace Vexo::Pimlo
