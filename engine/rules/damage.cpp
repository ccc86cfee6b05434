#include "engine/frame/attempt.h"
#include "engine/frame/constants.h"
#include "engine/frame/level/obstacle_layers.h"
#include "engine/frame/timers.h"
#include "engine/frame/token_helpers.h"
#include "engine/rules/rules.h"
#include "engine/rules/timer_system.h"

// What becomes of a token that was hit. The hit takes a hit point, or the top obstacle layer, or the token
// itself, which dissolves and hits its neighbours in turn.
namespace Vexo::Dedoduva {

namespace {

// How long things take to vanish, in seconds, by their DestructionType.
struct Dissolving {
  float animation;  // the square stays closed for at least so long
  float timer;      // until the entity is destroyed
};
constexpr Dissolving dissolving[] = {
    {0.5f, 0.4f},   // Match
    {0.4f, 0.4f},   // Default
    {0.4f, 0},      // Hide
    {0.5f, 0.4f},   // BlasterMatch
    {0.8f, 0.4f},   // ColorBlaster
    {0.6f, 0.4f},   // LineBlasterH
    {0.6f, 0.4f},   // LineBlasterV
    {0.4f, 0.4f},   // SmallExplosion
    {0.5f, 0.4f},   // DestroyedByBomb
    {0.35f, 0.4f},  // Bomb
    {0.4f, 0.4f},   // SmartBlasterTakeOff
    {1, 1},         // Placement
    {0.4f, 0.4f},   // ColorBlasterSpawningBlaster
    {0, 0.5f},      // Invisible, which has no animation
    {0.4f, 0.4f},   // Jewel
    {1.5f, 1.5f},   // NeutronShockWave
    {0.4f, 0.2f},   // BlasterMergePartner
    {0.36f, 0.4f},  // DonutSucker
};

class ResolveDamageSystem : public Ecs::ReactiveSystem<DedoduvaEntity> {
 public:
  explicit ResolveDamageSystem(const EngineParts& engine)
      : ReactiveSystem(engine.context, {Added(DedoduvaMatcher::Damage)}), context(engine.context) {}

 private:
  static constexpr float squareTime = 0.4f;
  static constexpr float donutTime = 0.2f;

  bool Filter(DedoduvaEntity* token) override {
    return token->HasDamage() && !token->NeedsArrivalForResolve();
  }
  void React(const std::vector<DedoduvaEntity*>& tokens) override {
    for (DedoduvaEntity* token : tokens) {
      token->Location().square->ReplaceMainTimer(squareTime);
      if (token->HasHitPoints())
        WearDown(token);
      else
        Destroy(token);
    }
  }

  static void WearDown(DedoduvaEntity* token) {
    const int hp = token->HitPoints().hp;
    if (hp > 1) {
      token->ReplaceHitPoints(hp - 1);
      // It can be matched again as soon as this hit is over.
      if (token->MatchableIndicator().GetValueWithout({DedoduvaMatcher::Damage}))
        token->ReplaceMatchBufferTimer(DedoduvaConstants::layerResolvedMatchBuffer);
    } else if (token->HasParameters()) {
      token->ReplaceLayerResolved(token->Damage().destruction);
    }
    if (token->HasNeutronShockWave()) token->RemoveNeutronShockWave();
    // Only pieces that vanish fly into the blaster of their match.
    if (token->HasSuctionTarget()) token->RemoveSuctionTarget();
    if (!TokenIsLastLayerOnEmpty(token)) token->SetBoardsSpreader(false);
    token->RemoveDamage();
  }

  void Destroy(DedoduvaEntity* token) {
    const DestructionType destruction = token->Damage().destruction;
    if (token->HasDonut()) {
      token->ReplaceResolveTimer(donutTime);  // keeps its damage until then
    } else {
      if (token->HasBlaster())
        TriggerBlaster(token, token->Blaster().type, context, token->IsBoardsSpreader(), destruction);
      else
        AddResolvedIfHasNone(token, destruction);
      token->RemoveDamage();
    }
    if (!token->HasSuctionTarget()) return;
    const Cell target = token->SuctionTarget().target;
    token->ReplaceSuctionAnimation(Vec2{static_cast<float>(target.x), static_cast<float>(target.y)});
    token->RemoveSuctionTarget();
  }

  DedoduvaContext& context;
};

class DealDestructionDamageSystem : public Ecs::ReactiveSystem<DedoduvaEntity> {
 public:
  explicit DealDestructionDamageSystem(const EngineParts& engine)
      : ReactiveSystem(engine.context, {Added(DedoduvaMatcher::Resolved)}) {}

 private:
  bool Filter(DedoduvaEntity* entity) override { return entity->IsToken(); }
  void React(const std::vector<DedoduvaEntity*>& tokens) override {
    for (const DedoduvaEntity* token : tokens) {
      const DestructionType how = token->Resolved().destructionType;
      if (how == DestructionType::Match || how == DestructionType::BlasterMatch)
        TokenApplyDamageToNeighbours(token, DamageType::AdjacentMatch);
      else if (!token->DoesNoShockDamage())
        TokenApplyDamageToNeighbours(token, DamageType::Shock);
    }
  }
};

// Takes off layers that have no hit points left.
class ResolveLayerSystem : public Ecs::ReactiveSystem<DedoduvaEntity> {
 public:
  explicit ResolveLayerSystem(const EngineParts& engine)
      : ReactiveSystem(engine.context, {Added(DedoduvaMatcher::LayerResolved)}), context(engine.context) {}

 private:
  void React(const std::vector<DedoduvaEntity*>& tokens) override {
    for (DedoduvaEntity* token : tokens) {
      RevokeLayer(context, token);
      if (!token->Parameters().layers.empty()) {
        ApplyLayer(token);
        token->Touch(DedoduvaMatcher::Parameters);
        token->SetSmartBlasterFallbackTarget(HasFallbackLayer(token));
      } else {
        Free(token);
      }
      if (token->MatchableIndicator())
        token->ReplaceMatchBufferTimer(DedoduvaConstants::layerResolvedMatchBuffer);
      token->RemoveLayerResolved();
    }
  }

  // Nothing lies on the token any more.
  static void Free(DedoduvaEntity* token) {
    token->RemoveParameters();
    token->RemoveHitPoints();
    token->SetShuffleable(token->HasFace());
    token->SetSmartBlasterFallbackTarget(false);
    if (token->IsEmptyParameterHolder())
      AddResolvedIfHasNone(token, DestructionType::Invisible);
    else if (token->HasBlaster() && token->Blaster().type == BlasterType::LineBoards)
      TryApplyDamage(token, DamageType::Reveal, DestructionType::Jewel);
    else if (!token->MatchableIndicator())
      token->ReplaceRevealDamageTimer(DedoduvaConstants::revealDamageTimer);
  }

  DedoduvaContext& context;
};

class StartDissolveSystem : public Ecs::ReactiveSystem<DedoduvaEntity> {
 public:
  explicit StartDissolveSystem(const EngineParts& engine)
      : ReactiveSystem(engine.context, {Added(DedoduvaMatcher::Resolved)}) {}

 private:
  bool Filter(DedoduvaEntity* entity) override { return entity->HasResolved(); }
  void React(const std::vector<DedoduvaEntity*>& entities) override {
    for (DedoduvaEntity* entity : entities) {
      const DestructionType how = entity->Resolved().destructionType;
      const auto [animation, timer] = dissolving[static_cast<int>(how)];
      DedoduvaEntity* square = entity->HasLocation() ? entity->Location().square : nullptr;
      if (square) square->SetColorBlasterHighlighted(false);
      if (how != DestructionType::Invisible) {
        entity->ReplaceDissolveAnimation(animation);
        if (square) ReplaceTimerWithMaxValue(square, DedoduvaMatcher::BlockSectionTimer, animation);
      }
      entity->ReplaceMainTimer(timer);
      UnmarkFallingPath(entity);
    }
  }
};

// Boards lie on squares. A token that was matched or hit on one spreads them to where it ends.

class CheckPotentialBoardSpreaderSystem : public Ecs::ReactiveSystem<DedoduvaEntity> {
 public:
  explicit CheckPotentialBoardSpreaderSystem(const EngineParts& engine)
      : ReactiveSystem(engine.context, {Added(DedoduvaMatcher::UnswapCheck)}) {}

 private:
  bool Filter(DedoduvaEntity* token) override { return token->HasSwap() && !token->HasDonut(); }
  void React(const std::vector<DedoduvaEntity*>& tokens) override {
    for (DedoduvaEntity* token : tokens) {
      const bool bringsBoards = !token->HasFace() && token->Swap().originSquare->IsBoards();
      if (bringsBoards || token->Location().square->IsBoards()) token->SetPotentialBoardSpreader(true);
    }
  }
};

// Only the matches and blasters of one tick see the mark.
class RemovePotentialBoardSpreaderSystem : public Ecs::ReactiveSystem<DedoduvaEntity> {
 public:
  explicit RemovePotentialBoardSpreaderSystem(const EngineParts& engine)
      : ReactiveSystem(engine.context, {Added(DedoduvaMatcher::PotentialBoardSpreader)}) {}

 private:
  void React(const std::vector<DedoduvaEntity*>& tokens) override {
    for (DedoduvaEntity* token : tokens) token->SetPotentialBoardSpreader(false);
  }
};

class ResolveBoardsSpreaderSystem : public Ecs::ReactiveSystem<DedoduvaEntity> {
 public:
  explicit ResolveBoardsSpreaderSystem(const EngineParts& engine)
      : ReactiveSystem(engine.context, {Added(DedoduvaMatcher::Resolved)}) {}

 private:
  bool Filter(DedoduvaEntity* entity) override { return entity->HasLocation() && entity->IsBoardsSpreader(); }
  void React(const std::vector<DedoduvaEntity*>& tokens) override {
    for (DedoduvaEntity* token : tokens) {
      token->Location().square->SetBoards(true);
      token->SetBoardsSpreader(false);
    }
  }
};

// A covered square counts for no goal any more. The goals have counted it by now.
class ResolveBoardsSystem : public Ecs::ReactiveSystem<DedoduvaEntity> {
 public:
  explicit ResolveBoardsSystem(const EngineParts& engine)
      : ReactiveSystem(engine.context, {Added(DedoduvaMatcher::Boards)}), context(engine.context) {}

 private:
  void React(const std::vector<DedoduvaEntity*>& squares) override {
    for (DedoduvaEntity* square : squares) {
      if (square->HasGoalTarget()) {
        const GoalType left = Without(square->GoalTarget().type, GoalType::BoardSpread);
        if (left != GoalType{})
          square->ReplaceGoalTarget(left);
        else
          square->RemoveGoalTarget();
      }
      SetSmartBlasterTargetFromSquareGoal(square, context);
    }
  }

  DedoduvaContext& context;
};

// Uncovers a token that is no piece. Only jewels, cans and plank stacks take damage from that.
void Reveal(DedoduvaContext&, DedoduvaEntity* token) {
  if (!TryApplyDamage(token, DamageType::Reveal, DestructionType::Jewel) && token->HasDonut())
    token->SetCheck(true);
}

void Resolve(DedoduvaContext&, DedoduvaEntity* token) {
  AddResolvedIfHasNone(token, token->HasDamage() ? token->Damage().destruction : DestructionType::Hide);
  if (token->HasDamage()) token->RemoveDamage();
}

}  // namespace

const MakeSystem Systems::makeResolveDamageSystem = Make<ResolveDamageSystem>;
const MakeSystem Systems::makeDealDestructionDamageSystem = Make<DealDestructionDamageSystem>;
const MakeSystem Systems::makeResolveLayerSystem = Make<ResolveLayerSystem>;
const MakeSystem Systems::makeStartDissolveSystem = Make<StartDissolveSystem>;
const MakeSystem Systems::makeCheckPotentialBoardSpreaderSystem = Make<CheckPotentialBoardSpreaderSystem>;
const MakeSystem Systems::makeRemovePotentialBoardSpreaderSystem = Make<RemovePotentialBoardSpreaderSystem>;
const MakeSystem Systems::makeResolveBoardsSpreaderSystem = Make<ResolveBoardsSpreaderSystem>;
const MakeSystem Systems::makeResolveBoardsSystem = Make<ResolveBoardsSystem>;
const MakeSystem Systems::makeRevealDamageTimer = CountDown(DedoduvaMatcher::RevealDamageTimer, Reveal);
const MakeSystem Systems::makeResolveTimer = CountDown(DedoduvaMatcher::ResolveTimer, Resolve);

}  // namespace Vexo::Dedoduva
