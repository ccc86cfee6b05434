#include "engine/frame/systems.h"
#include "engine/frame/view/view.h"

// What ends when an entity's time is up.
namespace Vexo::Dedoduva {

namespace {

// Until then a token that was swapped or shuffled takes part in nothing.
class CleanUpAnimationsSystem : public Ecs::ReactiveSystem<DedoduvaEntity> {
 public:
  explicit CleanUpAnimationsSystem(const EngineParts& engine)
      : ReactiveSystem(engine.context, {Removed(DedoduvaMatcher::MainTimer)}) {}

 private:
  bool Filter(DedoduvaEntity* token) override { return !token->HasMainTimer(); }
  void React(const std::vector<DedoduvaEntity*>& tokens) override {
    for (DedoduvaEntity* token : tokens) {
      if (token->HasSwapAnimation()) token->RemoveSwapAnimation();
      if (token->HasShuffleAnimation()) token->RemoveShuffleAnimation();
    }
  }
};

// Takes what was resolved off the board.
class DestroySystem : public Ecs::ReactiveSystem<DedoduvaEntity> {
 public:
  explicit DestroySystem(const EngineParts& engine)
      : ReactiveSystem(engine.context, {Removed(DedoduvaMatcher::MainTimer)}), context(engine.context) {}

 private:
  // A timer that was only replaced counts as removed, too. And what was resolved a moment ago, as another
  // timer ended, has yet to dissolve.
  bool Filter(DedoduvaEntity* entity) override {
    return entity->HasResolved() && !entity->HasMainTimer() &&
           (entity->HasDissolveAnimation() ||
            entity->Resolved().destructionType == DestructionType::Invisible);
  }
  void React(const std::vector<DedoduvaEntity*>& entities) override {
    for (DedoduvaEntity* entity : entities) {
      if (entity->HasLocation()) entity->Location().square->RemoveContent();
      if (entity->HasBaseView())
        IdleViews::Release(context.ViewPool().pool, *entity->BaseView().view, FadingTime(*entity));
      entity->Destroy();
    }
  }

  static float FadingTime(const DedoduvaEntity& entity) {
    if (entity.HasMoveToGoal() || entity.IsEmptyParameterHolder()) return 1;
    return entity.HasDissolveAnimation() ? entity.DissolveAnimation().animationDuration : 0;
  }

  DedoduvaContext& context;
};

}  // namespace

const MakeSystem Systems::makeCleanUpAnimationsSystem = Make<CleanUpAnimationsSystem>;
const MakeSystem Systems::makeDestroySystem = Make<DestroySystem>;

}  // namespace Vexo::Dedoduva
