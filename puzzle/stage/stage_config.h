#pragma once

#include <string>
#include <vector>

#include "platform/record/family.h"

namespace Vexo::Pimlo {

ENUMERATION(StageType, ByName | Tolerant, None, Cutscene, Clue);
KEYED_ENUMERATION(TriggerOperator, "TriggerOperator", ByName | Tolerant, Any, Equal, GreaterOrEqual,
                  LessOrEqual);
// `Direct` sets a trigger of the actor's animator by name. `Progress` moves the actor on to its next act.
KEYED_ENUMERATION(StageAnimatorCall, "StageCall", ByName | Tolerant, Direct, Progress);

// The optional configuration of a stage. Its address is the stage's id + "_config", and its "Type" tells
// which record it is.
struct StageConfig {
  virtual ~StageConfig() = default;
  virtual void Fields(FieldVisitor& f);

  std::string id;
  std::string asset;  // the address of the stage's template
};

// The stage is only scenery.
struct NoStageConfig final : StageConfig {};

// One reaction of one actor to one event of the puzzle.
struct StageActorTriggerConfig {
  std::string actorName = "Actor name";
  bool fireAlways = false;  // Otherwise it fires once in an attempt.
  EnumValue triggerEnum;    // A trigger without an event never fires.
  TriggerOperator thresholdOperator = TriggerOperator::Any;
  int thresholdValue = 0;
  bool isPercentage = false;  // of the level's turns, or of its goals
  StageAnimatorCall animatorCall = StageAnimatorCall::Direct;
  int step = 1;                                      // for `Progress`
  std::string animatorTriggerName;                   // for `Direct`
  std::string editorName = "New Animation Trigger";  // The game does not use it.

  void Fields(FieldVisitor& f);
};

// The stage's actors play an intro and an outro, and follow the puzzle.
struct CutsceneStageConfig final : StageConfig {
  void Fields(FieldVisitor& f) override;

  std::vector<StageActorTriggerConfig> actorTriggers;
};

// There is no record for the type `Clue`, so reading one fails.
const Family<StageConfig>& DescribeFamily(const StageConfig*);

}  // namespace Vexo::Pimlo
