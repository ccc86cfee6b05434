/*
 * A fired smart blaster lets go of one or more kite entities and, after a short charge, strikes
 * its own surroundings. SmartBlasterSystem creates the kites at once and starts the
 * SmartChargeTimer, whose end leads to TakeOff. Meanwhile SmartBlasterProgressSystem counts
 * SmartBlastProgress down for each kite; writing the component back is what brings the kite into
 * the next round. The kites share the SmartBlasterTargeted mark on squares, set on aiming and
 * cleared on landing, so that two of them don't choose the same place.
 * RemovePreferredSmartBlasterTargetSystem keeps the goals noted on tokens in step with those still
 * open.
 */
#include <algorithm>
#include <numbers>
#include <span>

#include "engine/frame/asset_names.h"
#include "engine/frame/constants.h"
#include "engine/frame/directions.h"
#include "engine/frame/lists.h"
#include "engine/frame/queries.h"
#include "engine/frame/random.h"
#include "engine/frame/timers.h"
#include "engine/frame/token_helpers.h"
#include "engine/rules/blasters/blasters.h"
#include "engine/rules/rules.h"
#include "engine/rules/timer_system.h"
#include "platform/base/random.h"

// A smart blaster hits its neighbours when it takes off and lets go of kites. They circle for a while, choose
// something that an open goal asks for and land on it. Swapped with another blaster, the first kite carries
// that one's effect along.
namespace Vexo::Dedoduva {

namespace {

// Seconds in which a kite without a target circles.
constexpr float airTime = 2;

// A new combination needs an entry in the list given to FiringSystem and a branch in Land, or its
// first kite ends in the plain shock wave.
class SmartBlasterSystem : public FiringSystem {
 public:
  explicit SmartBlasterSystem(const EngineParts& engine)
      : FiringSystem(engine.context,
                     {CheckResult::SmartBlasterTriggered, CheckResult::SmartBlasterDoubleTriggered,
                      CheckResult::SmartBlasterLineHTriggered, CheckResult::SmartBlasterLineVTriggered,
                      CheckResult::SmartBlasterBombTriggered}) {}

 private:
  static constexpr float takeOffBlockTime = 0.4f;

  void Fire(DedoduvaEntity* token, CheckResult result) override {
    // This has to come first: CreateKite copies the flag to the kites, and TakeOff reads it from
    // the blaster when the charge ends.
    token->SetBoardsSpreader(TokenShouldSpreadBoards(token));
    ReplaceTimerWithMaxValue(token->Location().square, DedoduvaMatcher::BlockSectionTimer, takeOffBlockTime);
    token->ReplaceChargeAnimation(result);
    token->ReplaceSmartChargeTimer(DedoduvaConstants::smartBlasterChargeTime);
    const int count = CountKites(result == CheckResult::SmartBlasterDoubleTriggered);
    // Only kite 0 carries the result, so a line or bomb effect happens once, however many kites
    // fly. With a horizontal line and a count of 3, kite 0 holds SmartBlasterLineHTriggered, and
    // kites 1 and 2 hold SmartBlasterTriggered.
    for (int i = 0; i < count; ++i)
      CreateKite(token, i == 0 ? result : CheckResult::SmartBlasterTriggered, i);
  }

  // The numbers of a SmartModifier are totals; they replace the 3 and 1 and are not added to them.
  int CountKites(bool isDouble) const {
    if (!context.HasSmartModifier()) return isDouble ? 3 : 1;
    return isDouble ? context.SmartModifier().doubleModifier : context.SmartModifier().singleModifier;
  }

  void CreateKite(const DedoduvaEntity* token, CheckResult carried, int number) {
    constexpr float halfTurn = std::numbers::pi_v<float>;
    DedoduvaEntity* kite = context.CreateEntity();
    kite->AddNeedAsset(DedoduvaAssetNames::smartBlasterKiteView);
    kite->AddSmartBlaster(nullptr, carried);
    // The random angle is multiplied by the number, so kite 0 keeps the blaster's own rotation,
    // while kite 1 is turned by up to half a turn either way.
    kite->AddSmartBlasterViewRotation(token->SmartBlasterViewRotation().initialRotation +
                                      static_cast<float>(number) *
                                          CosmeticRandom().Range(-halfTurn, halfTurn));
    kite->AddPosition(token->Position());
    kite->SetBoardsSpreader(token->IsBoardsSpreader());
    kite->AddSmartBlastProgress(airTime);
  }
};

void TakeOff(DedoduvaContext&, DedoduvaEntity* blaster) {
  const bool isDouble = blaster->Group().result == CheckResult::SmartBlasterDoubleTriggered;
  DedoduvaEntity* square = blaster->Location().square;
  // The values are intensity, decay and the distance at which the decay begins. For a single
  // blaster, a token at distance 1 gets the full 0.66. At distance 2 the decay is (2 - 1.1) * (5 +
  // 1) = 5.4, which leaves 0.66 / 6.4, about 0.1.
  square->ReplaceShockWave(isDouble ? 0.75f : 0.66f, 5.f, 1.1f);
  const std::span<const Direction> around =
      isDouble ? std::span<const Direction>(allDirections) : std::span<const Direction>(cardinals);
  // A direction without a neighbour is skipped. The blaster's own square is not blasted, only
  // marked below.
  for (Direction direction : around)
    if (DedoduvaEntity* neighbour = GetNeighbourSquare(square, direction))
      BlastSquare(neighbour, DestructionType::SmartBlasterTakeOff, blaster->IsBoardsSpreader());
  square->SetBlasterMark(true);
  AddResolvedIfHasNone(blaster, DestructionType::Hide);
}

// Moves the kites towards their end; the way between is for the views.
class SmartBlasterProgressSystem : public Ecs::ReactiveSystem<DedoduvaEntity> {
 public:
  // The matcher keeps marked entities out of preferredTargets. The two other target groups hold
  // tokens, whose squares IsOnFreeSquare has to test for the mark.
  explicit SmartBlasterProgressSystem(const EngineParts& engine)
      : ReactiveSystem(engine.context, {Added(DedoduvaMatcher::SmartBlastProgress)}),
        context(engine.context),
        preferredTargets(context.GetGroup(Ecs::Matcher(DedoduvaMatcher::SmartBlasterPreferredTarget)
                                              .NoneOf(DedoduvaMatcher::SmartBlasterTargeted))),
        fallbackPreferredTargets(
            context.GetGroup(AllOf(DedoduvaMatcher::SmartBlasterFallbackTarget, DedoduvaMatcher::Location))),
        validTargets(context.GetGroup(AllOf(DedoduvaMatcher::Token, DedoduvaMatcher::Location))),
        busyEntities(context.GetGroup(busy)) {}

 private:
  // Fly reads the progress without asking, so a kite that has lost it must not get there.
  bool Filter(DedoduvaEntity* kite) override { return kite->HasSmartBlastProgress(); }
  void React(const std::vector<DedoduvaEntity*>& kites) override {
    for (DedoduvaEntity* kite : kites) Fly(kite);
  }

  // One tick of a kite. Without a target it searches when the time left drops past searchTime, and
  // again when it runs out. A target found replaces the time left with the flight time, and the
  // kite lands once that is used up. A failed search at the end starts another round of airTime,
  // unless nothing else is moving.
  void Fly(DedoduvaEntity* kite) {
    constexpr float searchTime = DedoduvaConstants::smartBlasterReTargetingTimeout;
    const float before = kite->SmartBlastProgress().secondsLeft;
    float secondsLeft = before - DedoduvaConstants::secondsPerTick;
    const bool hasTarget = kite->SmartBlaster().target != nullptr;
    // Returning without writing the progress back ends the countdown, here as well as at the
    // explosion below.
    if (hasTarget && secondsLeft <= 0) return Land(kite);

    const bool searches = secondsLeft <= 0 || (before > searchTime && secondsLeft < searchTime);
    if (!hasTarget && searches && GetNewTarget(kite)) {
      secondsLeft = TimeToTarget(kite);
    } else if (secondsLeft <= 0) {
      // Where nothing else moves, there will never be anything to land on.
      if (All(busyEntities, WaitsForOthers))
        return AddResolvedIfHasNone(kite, DestructionType::SmallExplosion);
      secondsLeft = airTime;
    }
    kite->ReplaceSmartBlastProgress(secondsLeft);
  }

  // True for a kite without a target, and for a shuffle, which begins only when such kites have gone.
  static bool WaitsForOthers(const DedoduvaEntity* entity) {
    // Kites without a target must not count as movement, or two of them would keep each other
    // waiting for ever. A kite with a target does count, since its landing can still change the
    // board.
    return entity->IsForcedShuffle() || (entity->HasSmartBlaster() && !entity->SmartBlaster().target);
  }

  // The target must be set already, so GetNewTarget has to come first. Nothing in this system
  // moves the kite's Position, so the way is measured from where the kite was created.
  static float TimeToTarget(const DedoduvaEntity* kite) {
    const Vec2 way = kite->SmartBlaster().target->Position().Vector() - kite->Position().Vector();
    return std::max(DedoduvaConstants::smartBlasterMinAirTime,
                    way.Length() * DedoduvaConstants::smartBlasterTimePerDistanceUnit +
                        DedoduvaConstants::smartBlasterCircleTime);
  }

  // The square is hit as it is on landing: the token that lies there now takes the damage, even if
  // the kite was aimed at another one.
  void Land(DedoduvaEntity* kite) {
    const auto [square, carried] = kite->SmartBlaster();
    const bool spreadsBoards = kite->IsBoardsSpreader();
    // Without this no later kite could choose the square again.
    square->SetSmartBlasterTargeted(false);
    if (square->HasContent())
      ReceiveBlasterDamage(square->Content().sqob, DestructionType::SmallExplosion, spreadsBoards);
    else if (spreadsBoards)
      square->SetBoards(true);

    // The result of a double smart blaster has no branch of its own and gets the plain wave, like
    // an ordinary kite.
    if (carried == CheckResult::SmartBlasterLineHTriggered)
      PlaceBlasterEffectOnSquare(square, BlasterType::LineH, context, spreadsBoards);
    else if (carried == CheckResult::SmartBlasterLineVTriggered)
      PlaceBlasterEffectOnSquare(square, BlasterType::LineV, context, spreadsBoards);
    else if (carried == CheckResult::SmartBlasterBombTriggered)
      PlaceBlasterEffectOnSquare(square, BlasterType::Bomb, context, spreadsBoards);
    else
      square->ReplaceShockWave(0.1f, 5.f, 0.9f);
    AddResolvedIfHasNone(kite, DestructionType::SmallExplosion);
  }

  // Aims at what an open goal asks for, in the order of the goals; failing that, at some obstacles, and then
  // at any token. False when there is nothing at all.
  bool GetNewTarget(DedoduvaEntity* kite) {
    FindTargets(kite);
    DedoduvaEntity* target = Pick(targets, *context.Random().instance);
    if (!target) return false;
    // The kite keeps the square, not the token, which may move or vanish before the landing. The
    // mark is set at once, so the next kite in the same React already passes over this square.
    if (target->HasLocation()) target = target->Location().square;
    target->SetSmartBlasterTargeted(true);
    kite->ReplaceSmartBlaster(target, kite->SmartBlaster().combinedResult);
    return true;
  }

  // Preferred targets end the search only if they serve an open goal and at least one is still
  // valid after retargeting. Otherwise the fallback tokens follow, and any token on a free square
  // comes last.
  void FindTargets(const DedoduvaEntity* kite) {
    Where(preferredTargets, IsValidSquareOrToken, targets);
    if (!targets.empty()) {
      const bool hasPriority = GetPriorityPreferredTargets(kite);
      RetargetList();
      if (hasPriority && !targets.empty()) return;
    }
    Where(fallbackPreferredTargets, IsOnFreeSquare, targets);
    RetargetList();
    if (!targets.empty()) return;
    Where(validTargets, IsOnFreeSquare, targets);
    RetargetList();
  }

  // Leaves only the targets that serve the first open goal which any of them serves.
  bool GetPriorityPreferredTargets(const DedoduvaEntity* kite) {
    // With goals A, B and C, of which A is complete, B is tried first and C only if nothing serves
    // B. When no goal is served, targets stays as it was.
    for (const DedoduvaEntity* goal : context.AllGoals().goals) {
      if (IsGoalComplete(goal)) continue;
      priorityTargets.clear();
      for (DedoduvaEntity* target : targets)
        if (GoalIsValid(goal, target, kite)) priorityTargets.push_back(target);
      // Jewels and cans lie under obstacles.
      if (priorityTargets.empty() &&
          ContainsFlag(GoalType::Jewel | GoalType::Can, goal->GoalDefinition().type))
        Where(fallbackPreferredTargets, IsOnFreeSquare, priorityTargets);
      if (priorityTargets.empty()) continue;
      targets = priorityTargets;
      return true;
    }
    return false;
  }

  static bool GoalIsValid(const DedoduvaEntity* goal, const DedoduvaEntity* target,
                          const DedoduvaEntity* kite) {
    const GoalType type = goal->GoalDefinition().type;
    // Land lays boards only for a kite that spreads them, so for any other kite a bare square is
    // no help with this goal.
    if (type == GoalType::BoardSpread && target->IsSquare() && !kite->IsBoardsSpreader()) return false;
    return IntersectsWith(target->SmartBlasterPreferredTarget().goals, type);
  }

  // A target without a Location passes null on. IsSquareNotBusy has to answer false for it,
  // because the right side reads the square.
  static bool IsOnFreeSquare(const DedoduvaEntity* token) {
    const DedoduvaEntity* square = token->HasLocation() ? token->Location().square : nullptr;
    return IsSquareNotBusy(square) && !square->IsSmartBlasterTargeted();
  }
  // Targets may be tokens or squares: a token is judged by the square it lies on, a square by
  // itself.
  static bool IsValidSquareOrToken(const DedoduvaEntity* target) {
    return IsOnFreeSquare(target) || (target->IsSquare() && !target->IsSmartBlasterTargeted() &&
                                      IsSquareNotBusy(target, {DedoduvaMatcher::Content}));
  }

  // The replacement may lie on a busy or already targeted square, so validity is tested again. Two
  // entries that lead to the same target both stay in the list.
  void RetargetList() {
    for (DedoduvaEntity*& target : targets) target = Retarget(target);
    std::erase_if(targets, [](const DedoduvaEntity* target) { return !IsValidSquareOrToken(target); });
  }

  // Some tokens can only be helped by a hit somewhere else.
  static DedoduvaEntity* Retarget(DedoduvaEntity* target) {
    // The limit ends a circle of redirections. If A leads to B and B back to A, the steps give B,
    // A, B, A, B, and B is the result. A target with hit points ends the chain earlier, as it can
    // be hit itself.
    constexpr int mostSteps = 5;
    for (int i = 0; i < mostSteps && !target->HasHitPoints() && target->HasSmartBlasterRetarget(); ++i) {
      DedoduvaEntity* real = target->SmartBlasterRetarget().getRealTarget(target);
      if (real->HasContent()) real = real->Content().sqob;
      if (real == target) break;
      target = real;
    }
    return target;
  }

  // Must stay above the groups: members are initialised in the order of their declaration, and the
  // groups are fetched through this one.
  DedoduvaContext& context;
  const Ecs::Group<DedoduvaEntity>& preferredTargets;
  const Ecs::Group<DedoduvaEntity>& fallbackPreferredTargets;
  const Ecs::Group<DedoduvaEntity>& validTargets;
  const Ecs::Group<DedoduvaEntity>& busyEntities;
  // Working lists of a single search. Their contents mean nothing once GetNewTarget has returned.
  std::vector<DedoduvaEntity*> targets;
  std::vector<DedoduvaEntity*> priorityTargets;
};

// Kites no longer care for what a reached goal asked for.
class RemovePreferredSmartBlasterTargetSystem : public Ecs::ReactiveSystem<DedoduvaEntity> {
 public:
  explicit RemovePreferredSmartBlasterTargetSystem(const EngineParts& engine)
      : ReactiveSystem(engine.context, {Added(DedoduvaMatcher::GoalProgress)}),
        tokens(engine.context.GetGroup(
            AllOf(DedoduvaMatcher::Token, DedoduvaMatcher::SmartBlasterPreferredTarget))) {}

 private:
  bool Filter(DedoduvaEntity* goal) override { return IsGoalComplete(goal); }
  void React(const std::vector<DedoduvaEntity*>& goals) override {
    // Forget returns false when it has removed the component. The break then keeps the next goal
    // from reading it.
    for (DedoduvaEntity* token : tokens)
      for (const DedoduvaEntity* goal : goals)
        if (!Forget(token, goal->GoalDefinition().type)) break;
  }

  // Whether the token is still preferred for something else.
  static bool Forget(DedoduvaEntity* token, GoalType goal) {
    // Testing for equality first avoids leaving an empty set behind. A token wanted for Jewel and
    // Can keeps Jewel when Can is reached, and loses the component when Jewel is reached too.
    GoalType& goals = token->SmartBlasterPreferredTarget().goals;
    if (goals == goal) {
      token->RemoveSmartBlasterPreferredTarget();
      return false;
    }
    if (ContainsFlag(goals, goal)) goals = Without(goals, goal);
    return true;
  }

  const Ecs::Group<DedoduvaEntity>& tokens;
};

}  // namespace

const MakeSystem Systems::makeSmartBlasterSystem = Make<SmartBlasterSystem>;
const MakeSystem Systems::makeSmartBlasterProgressSystem = Make<SmartBlasterProgressSystem>;
const MakeSystem Systems::makeRemovePreferredSmartBlasterTargetSystem =
    Make<RemovePreferredSmartBlasterTargetSystem>;
// The second half of Fire: the timer set there hands the blaster to TakeOff when it runs out.
const MakeSystem Systems::makeSmartChargeTimer = CountDown(DedoduvaMatcher::SmartChargeTimer, TakeOff);

}  // namespace Vexo::Dedoduva
