#include "engine/frame/attempt.h"
#include "engine/frame/constants.h"
#include "engine/frame/kinds.h"
#include "engine/frame/ports.h"
#include "engine/frame/queries.h"
#include "engine/frame/systems.h"
#include "engine/frame/token_helpers.h"

// After a win the blasters that are left go off one after another, and then the attempt ends. A lost one ends
// at once.
namespace Vexo::Dedoduva {

namespace {

using DedoduvaConstants::secondsPerTick;

class StartPostPuzzlePhaseSystem : public Ecs::ReactiveSystem<DedoduvaEntity> {
 public:
  explicit StartPostPuzzlePhaseSystem(const EngineParts& engine)
      : ReactiveSystem(engine.context,
                       {Removed(DedoduvaMatcher::BusyFlag), Added(DedoduvaMatcher::SessionOutcome)}),
        context(engine.context),
        ui(engine.ui),
        end(engine.callbacks.endDedoduva) {}

 private:
  bool Filter(DedoduvaEntity*) override {
    return !context.IsPostPuzzlePhaseTriggered() && !context.BusyFlag().isBusy && IsLevelOver(context);
  }
  void React(const std::vector<DedoduvaEntity*>&) override {
    if (!ui || !IsLevelWon(context)) {
      end(context.SessionOutcome().outcome);
      return;
    }
    context.SetPostPuzzlePhaseTimer(DedoduvaConstants::postPuzzlePhaseMinTime);
    context.SetPostPuzzlePhaseTriggered(true);
    // The banner may outlive the attempt.
    const Ecs::EntityHandle phase(context, context.PostPuzzlePhaseTriggeredEntity());
    ui->ShowPostPuzzlePhase([&context = context, phase] {
      if (phase.Get()) context.SetPostPuzzlePhaseBlasterStep(true);
    });
  }

  DedoduvaContext& context;
  IDedoduvaUI* ui;
  std::function<void(OutcomeType)> end;
};

// After some time, offers to skip the phase if blasters are still left.
class PostPuzzlePhaseTimerSystem : public Ecs::GroupSystem<DedoduvaEntity> {
 public:
  explicit PostPuzzlePhaseTimerSystem(const EngineParts& engine)
      : GroupSystem(engine.context.GetGroup(DedoduvaMatcher::PostPuzzlePhaseTimer)),
        context(engine.context),
        ui(engine.ui),
        blasters(context.GetGroup(DedoduvaMatcher::Blaster)) {}

  void Execute() override {
    float& secondsLeft = context.PostPuzzlePhaseTimer().secondsLeft;
    secondsLeft -= secondsPerTick;
    if (secondsLeft > 0) return;
    if (ui && (!blasters.Empty() || context.BusyFlag().isBusy)) ui->ShowPostPuzzlePhaseSkipable();
    context.RemovePostPuzzlePhaseTimer();
  }

 private:
  DedoduvaContext& context;
  IDedoduvaUI* ui;
  const Ecs::Group<DedoduvaEntity>& blasters;
};

class PostPuzzlePhaseBlasterStepSystem : public Ecs::GroupSystem<DedoduvaEntity> {
 public:
  explicit PostPuzzlePhaseBlasterStepSystem(const EngineParts& engine)
      : GroupSystem(engine.context.GetGroup(DedoduvaMatcher::PostPuzzlePhaseBlasterStep)),
        context(engine.context),
        blasters(context.GetGroup(DedoduvaMatcher::Blaster)),
        end(engine.callbacks.endDedoduva) {}

  void Execute() override {
    if (DedoduvaEntity* blaster = FirstOrNull(blasters, CanBeFired)) {
      if (!blaster->TokenNotBusyIndicator()) return;  // one at a time
      if (blaster->HasSpawnProtectedBlaster()) blaster->RemoveSpawnProtectedBlaster();
      AddGroup(blaster, blaster->Blaster().type);
    } else if (!context.BusyFlag().isBusy && !context.HasPostPuzzlePhaseTimer()) {
      end(context.SessionOutcome().outcome);
    }
  }

 private:
  // Those under an obstacle stay on the board.
  static bool CanBeFired(const DedoduvaEntity* blaster) {
    return !blaster->HasParameters() && ToCheckResult(blaster->Blaster().type) != CheckResult::None;
  }

  DedoduvaContext& context;
  const Ecs::Group<DedoduvaEntity>& blasters;
  std::function<void(OutcomeType)> end;
};

class SkipPostPuzzlePhaseSystem : public Ecs::ReactiveSystem<InputEntity> {
 public:
  explicit SkipPostPuzzlePhaseSystem(const EngineParts& engine)
      : ReactiveSystem(engine.contexts.input, {Added(InputMatcher::SkipPostPuzzlePhase)}),
        context(engine.context),
        skip(engine.callbacks.skipPostPuzzlePhase) {}

 private:
  void React(const std::vector<InputEntity*>&) override {
    if (!context.IsPostPuzzlePhaseTriggered() || context.HasPostPuzzlePhaseTimer()) return;
    context.SetPostPuzzlePhaseBlasterStep(true);
    skip();
  }

  DedoduvaContext& context;
  std::function<void()> skip;
};

}  // namespace

const MakeSystem Systems::makeStartPostPuzzlePhaseSystem = Make<StartPostPuzzlePhaseSystem>;
const MakeSystem Systems::makePostPuzzlePhaseTimerSystem = Make<PostPuzzlePhaseTimerSystem>;
const MakeSystem Systems::makePostPuzzlePhaseBlasterStepSystem = Make<PostPuzzlePhaseBlasterStepSystem>;
const MakeSystem Systems::makeSkipPostPuzzlePhaseSystem = Make<SkipPostPuzzlePhaseSystem>;

}  // namespace Vexo::Dedoduva
