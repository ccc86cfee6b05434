#include "puzzle/stage/stage_config.h"

namespace Vexo::Pimlo {

void StageConfig::Fields(FieldVisitor& f) {
  f("Id", id);
  f("Asset", asset);
}

void StageActorTriggerConfig::Fields(FieldVisitor& f) {
  f("ActorName", actorName);
  f("FireAlways", fireAlways);
  f("TriggerEnum", triggerEnum);
  f("ThresholdOperator", thresholdOperator);
  f("ThresholdValue", thresholdValue);
  f("IsPercentage", isPercentage);
  f("AnimatorCall", animatorCall);
  f("Step", step);
  f("AnimatorTriggerName", animatorTriggerName);
  f("EditorName", editorName);
}

void CutsceneStageConfig::Fields(FieldVisitor& f) {
  StageConfig::Fields(f);
  f("ActorTriggers", actorTriggers);
}

const Family<StageConfig>& DescribeFamily(const StageConfig*) {
  static const auto family = Family<StageConfig>("Type")
                                 .Add<NoStageConfig>(StageType::None)
                                 .Add<CutsceneStageConfig>(StageType::Cutscene)
                                 .ForAbsent<NoStageConfig>();
  return family;
}

}  // namespace Vexo::Pimlo
