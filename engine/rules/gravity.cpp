#include <algorithm>

#include "engine/frame/attempt.h"
#include "engine/frame/constants.h"
#include "engine/frame/lists.h"
#include "engine/frame/queries.h"
#include "engine/frame/sound_keys.h"
#include "engine/frame/spawning.h"
#include "engine/frame/systems.h"
#include "engine/frame/token_helpers.h"

// How tokens fall. An empty square asks those around it for a token; what is asked for in one tick is granted
// from the bottom up. A token that is handed over falls to its new square, and there is either handed on
// without stopping or lands.
namespace Vexo::Dedoduva {

namespace {

using DedoduvaConstants::ticksPerSecond;

float Dot(Vec2 a, Vec2 b) { return a.x * b.x + a.y * b.y; }

// Asks for the token of a square, or the next one of a spawner, on behalf of the square below.
void OfferBelow(DedoduvaEntity* square) {
  const Core::Outlet& outlet = square->Outlet();
  if (outlet.mainSquare) AddIntentsToLists(outlet.mainSquare, square, outlet.sideSquares);
}

void Land(DedoduvaEntity* token) {
  token->SetFinalArrival(true);
  token->RemoveArrival();
  token->RemoveMotion();
}

void MarkPath(DedoduvaEntity* token, const DedoduvaEntity* target) {
  UnmarkFallingPath(token);
  if (!token->HasFallingPath()) token->AddFallingPath();
  for (DedoduvaEntity* square : target->GravityPath().squares) {
    if (square->HasContent() && square->Content().sqob->IsIgnoreGravity()) break;
    ++square->FallingMark().amount;
    token->FallingPath().markedSquares.push_back(square);
  }
}

class MoveTokenSystem : public Ecs::GroupSystem<DedoduvaEntity> {
 public:
  explicit MoveTokenSystem(const EngineParts& engine)
      : GroupSystem(engine.context.GetGroup(
            AllOf(DedoduvaMatcher::Motion).NoneOf(DedoduvaMatcher::Resolved, DedoduvaMatcher::Arrival))) {}

  void Execute() override {
    for (DedoduvaEntity* token : group) Move(token);
  }

 private:
  static void Move(DedoduvaEntity* token) {
    Core::Motion& motion = token->Motion();
    if (Dot(motion.velocity, motion.velocity) < DedoduvaConstants::maxVelocitySquared)
      motion.velocity += motion.acceleration / ticksPerSecond;
    const Vec2 position = token->Position().Vector() + motion.velocity / ticksPerSecond;
    const Vec2 toGo = token->Location().square->Position().Vector() - position;
    if (Dot(toGo, motion.velocity) > 0)
      token->ReplacePosition(position.x, position.y);
    else
      token->AddArrival(toGo.Length());
  }
};

class DetectNewMotionSystem : public Ecs::GroupSystem<DedoduvaEntity> {
 public:
  explicit DetectNewMotionSystem(const EngineParts& engine)
      : GroupSystem(
            engine.context.GetGroup(AllOf(DedoduvaMatcher::Inlet)
                                        .NoneOf(DedoduvaMatcher::Content, DedoduvaMatcher::MainTimer,
                                                DedoduvaMatcher::BlockSectionTimer, DedoduvaMatcher::Wall))),
        context(engine.context) {}

  void Execute() override {
    if (context.IsColorBlasterFreezeFlag()) return;
    for (const DedoduvaEntity* square : group) {
      AskFor(square->Inlet().mainSquares);
      AskFor(square->Inlet().sideSquares);
    }
  }

 private:
  static void AskFor(const std::vector<DedoduvaEntity*>& squares) {
    for (DedoduvaEntity* square : squares)
      if (CanPullTokenFromSquare(square)) OfferBelow(square);
  }

  DedoduvaContext& context;
};

class ResolveTokenArrivalSystem : public Ecs::ReactiveSystem<DedoduvaEntity> {
 public:
  explicit ResolveTokenArrivalSystem(const EngineParts& engine)
      : ReactiveSystem(engine.context, {Added(DedoduvaMatcher::Arrival)}) {}

 private:
  void React(const std::vector<DedoduvaEntity*>& tokens) override {
    for (DedoduvaEntity* token : tokens) {
      if (GoesOn(token))
        OfferBelow(token->Location().square);
      else
        Land(token);
    }
  }

  // A piece that can't fall on may still slide aside, but not out of a match.
  static bool GoesOn(DedoduvaEntity* token) {
    const DedoduvaEntity* below = token->Location().square->Outlet().mainSquare;
    if (!below || token->NeedsArrivalForResolve()) return false;
    if (!token->HasFace() || IsSquareEmpty(below) || !TokenHasMatch(token)) return true;
    if (MayOpen(below)) token->ReplaceArrivalMatchDelay(DedoduvaConstants::arrivalMatchDelay);
    return false;
  }

  // Whether what stands on the square is about to leave it.
  static bool MayOpen(const DedoduvaEntity* square) {
    const Core::Outlet& outlet = square->Outlet();
    return (outlet.mainSquare && IsSquareEmpty(outlet.mainSquare)) ||
           std::any_of(outlet.sideSquares.begin(), outlet.sideSquares.end(), IsSquareEmpty);
  }
};

// Grants the requests of one tick. The order matters, because a square that gives its token away is free for
// the next request in the same tick:
//
//     b      Both pieces are falling and reach their squares in the same tick. Each asks for the square
//     a      below. From the top down, b would find a in its way and land. From the bottom up, a moves on
//     .      first and b follows without losing speed, so the column falls as one.
//
// A request that finds its square taken becomes a detour. Detours are tried after all straight moves: once
// more straight down, then to the sides, and blasters last. A token for which there is no way lands.
class ResolveMotionIntentSystem : public Ecs::ReactiveSystem<DedoduvaEntity> {
 public:
  explicit ResolveMotionIntentSystem(const EngineParts& engine)
      : ReactiveSystem(engine.context, {Added(DedoduvaMatcher::MotionIntent)}),
        context(engine.context),
        donuts(context.GetGroup(DedoduvaMatcher::Donut)) {}

 private:
  // A request that could not be granted straight on.
  struct Detour {
    DedoduvaEntity* target;
    Intent intent;
  };

  void React(const std::vector<DedoduvaEntity*>& squares) override {
    spawnerTargets.clear();
    targets.clear();
    for (std::size_t i = squares.size(); i-- > 0;) {
      DedoduvaEntity* square = squares[i];
      if (square->MotionIntent().spawnerIntents.empty())
        targets.insert(std::upper_bound(targets.begin(), targets.end(), square, LiesLower), square);
      else
        spawnerTargets.push_back(square);
    }
    GrantAll(spawnerTargets);
    GrantAll(targets);
    TakeDetours(detours);
    TakeDetours(blasterDetours);
  }

  static bool LiesLower(const DedoduvaEntity* a, const DedoduvaEntity* b) {
    return a->GravityDepth().depth < b->GravityDepth().depth;
  }

  void GrantAll(const std::vector<DedoduvaEntity*>& squares) {
    for (DedoduvaEntity* square : squares) Grant(square, square->MotionIntent().spawnerIntents);
    for (DedoduvaEntity* square : squares) {
      Grant(square, square->MotionIntent().intents);
      square->RemoveMotionIntent();
    }
  }

  void Grant(DedoduvaEntity* target, std::vector<Intent>& intents) {
    auto next = intents.begin();
    if (next != intents.end() && IsSquareEmpty(target)) {
      if (CanGive(next->queryingSquare) && !LetsDonutGoFirst(*next, target))
        MoveToken(next->queryingSquare, target);
      ++next;
    }
    for (; next != intents.end(); ++next) {
      const DedoduvaEntity* from = next->queryingSquare;
      const bool isBlaster = from->HasContent() && from->Content().sqob->HasBlaster();
      (isBlaster ? blasterDetours : detours).push_back({target, *next});
    }
  }

  static bool CanGive(const DedoduvaEntity* square) {
    if (square->HasSpawner()) return true;
    if (!square->HasContent()) return false;
    const DedoduvaEntity* token = square->Content().sqob;
    return !token->HasMotion() || token->HasArrival();
  }

  // A donut that waits beside the square slides below it first. Where gravity turns a corner, a donut may lie
  // beside the way and yet never get to the target, which must not stay empty for its sake.
  bool LetsDonutGoFirst(const Intent& intent, DedoduvaEntity* target) const {
    if (donuts.Empty()) return false;
    const DedoduvaEntity* from = intent.queryingSquare;
    if (from->HasContent() && from->Content().sqob->HasArrival()) return false;
    return std::any_of(
        intent.sideTargets.begin(), intent.sideTargets.end(), [target](const DedoduvaEntity* side) {
          return !FeedsStraight(target, side) && HasFeeder(side, [target](const DedoduvaEntity* feeder) {
            return feeder->HasContent() && feeder->Content().sqob->HasDonut() &&
                   TokenIsMovable(feeder->Content().sqob) && Includes(feeder->Outlet().sideSquares, target);
          });
        });
  }

  void TakeDetours(std::vector<Detour>& list) {
    for (; !list.empty(); list.pop_back()) {
      const auto& [target, intent] = list.back();
      const DedoduvaEntity* from = intent.queryingSquare;
      if (!target->HasBlockSectionTimer() && TakeDetour(target, intent)) continue;
      if (from->HasContent() && from->Content().sqob->HasArrival()) Land(from->Content().sqob);
    }
  }

  // Whether the square that was asked has nothing more to give.
  bool TakeDetour(DedoduvaEntity* target, const Intent& intent) {
    DedoduvaEntity* from = intent.queryingSquare;
    if (!from->HasSpawner() && !from->HasContent()) return true;
    if (!CanGive(from)) return false;
    if (IsSquareEmpty(target)) {
      MoveToken(from, target);
      return true;
    }
    const std::span<DedoduvaEntity* const> sides = intent.sideTargets;
    if (sides.empty()) return false;
    // The sides take turns.
    const bool tookFirst = from->HasLastTakenSide() && from->LastTakenSide().side == sides[0];
    for (std::size_t i = 0; i < sides.size(); ++i) {
      DedoduvaEntity* side = sides[(i + (tookFirst ? 1 : 0)) % sides.size()];
      if (!IsSquareEmpty(side) || !MaySlide(from, side) || FeedsStraight(side, target)) continue;
      MoveToken(from, side);
      from->ReplaceLastTakenSide(side);
      return true;
    }
    return false;
  }

  // Sliding is how the squares below a wall or a box fill up. It must not take a square that is about to be
  // filled from above, or a falling column would spill into its neighbours:
  //
  //     . . c      The piece a rests on b. Nothing can fall through the wall #, so a slides into 1.
  //     # a .      It leaves 2 alone: c is on its way down, and has marked all squares that it will cross.
  //     1 b 2
  //
  // Before anything falls there are no marks. Then a piece that has another one lying on it stays in its
  // column unless the square above the gap is blocked, so it is the top of a pile that slides off. Donuts
  // take any way down.
  static bool MaySlide(const DedoduvaEntity* from, const DedoduvaEntity* side) {
    if (from->HasContent() && from->Content().sqob->HasDonut()) return true;
    if (SquareIsBlockedForDiagonals(side)) return false;
    const auto falls = [](const DedoduvaEntity* feeder) {
      return feeder->HasContent() && !feeder->Content().sqob->IsIgnoreGravity();
    };
    const auto mayFill = [](const DedoduvaEntity* feeder) {
      return !feeder->HasContent() || !feeder->Content().sqob->IsIgnoreGravity();
    };
    return !HasFeeder(from, falls) || !HasFeeder(side, mayFill);
  }

  template <class Test>
  static bool HasFeeder(const DedoduvaEntity* square, Test test) {
    if (!square->HasInlet()) return false;
    const std::vector<DedoduvaEntity*>& feeders = square->Inlet().mainSquares;
    return std::any_of(feeders.begin(), feeders.end(), test);
  }

  static bool FeedsStraight(const DedoduvaEntity* square, const DedoduvaEntity* target) {
    return target->HasInlet() && Includes(target->Inlet().mainSquares, square);
  }

  void MoveToken(DedoduvaEntity* from, DedoduvaEntity* target) {
    const Vec2 way = target->Position().Vector() - from->Position().Vector();
    const Vec2 direction = way / way.Length();
    DedoduvaEntity* token = TakeToken(from, target);
    token->ReplaceLocation(target);
    target->AddContent(token);
    if (token->HasMatchBufferTimer()) token->RemoveMatchBufferTimer();

    if (token->HasArrival())
      PassOn(token, from, direction);
    else
      token->AddMotion(direction * DedoduvaConstants::tokenInitialFallingSpeed,
                       direction * DedoduvaConstants::gravity);
    if (!token->HasFallingPath() || !Includes(token->FallingPath().markedSquares, target))
      MarkPath(token, target);
  }

  DedoduvaEntity* TakeToken(DedoduvaEntity* from, const DedoduvaEntity* target) {
    if (from->HasSpawner()) return SpawnToken(context, from, target);
    DedoduvaEntity* token = from->Content().sqob;
    from->RemoveContent();
    return token;
  }

  // The token has gone a little too far in this tick, and goes on from there at the speed that it has.
  static void PassOn(DedoduvaEntity* token, DedoduvaEntity* from, Vec2 direction) {
    if (std::erase(token->FallingPath().markedSquares, from) > 0) SquareDecreaseFallingMark(from);
    Core::Motion& motion = token->Motion();
    motion.velocity = direction * motion.velocity.Length();
    motion.acceleration = direction * DedoduvaConstants::gravity;
    const Vec2 position = from->Position().Vector() + direction * token->Arrival().overshoot;
    token->ReplacePosition(position.x, position.y);
    token->RemoveArrival();
  }

  DedoduvaContext& context;
  const Ecs::Group<DedoduvaEntity>& donuts;
  // These lists are members so that their memory is used again in each tick.
  std::vector<DedoduvaEntity*> spawnerTargets;
  std::vector<DedoduvaEntity*> targets;  // from the bottom up
  std::vector<Detour> detours, blasterDetours;
};

class RemoveArrivalMatchDelaySystem : public Ecs::ReactiveSystem<DedoduvaEntity> {
 public:
  explicit RemoveArrivalMatchDelaySystem(const EngineParts& engine)
      : ReactiveSystem(engine.context, {Added(DedoduvaMatcher::Motion)}) {}

 private:
  bool Filter(DedoduvaEntity* token) override { return token->HasArrivalMatchDelay(); }
  void React(const std::vector<DedoduvaEntity*>& tokens) override {
    for (DedoduvaEntity* token : tokens) token->RemoveArrivalMatchDelay();
  }
};

class ResolveTokenFinalArrivalSystem : public Ecs::ReactiveSystem<DedoduvaEntity> {
 public:
  explicit ResolveTokenFinalArrivalSystem(const EngineParts& engine)
      : ReactiveSystem(engine.context, {Added(DedoduvaMatcher::FinalArrival)}), context(engine.context) {}

 private:
  void React(const std::vector<DedoduvaEntity*>& tokens) override {
    for (DedoduvaEntity* token : tokens) Settle(token);
    AddSound(context, DedoduvaSoundKeys::land);
  }

  void Settle(DedoduvaEntity* token) {
    UnmarkFallingPath(token);
    const Core::Position& position = token->ReplacePosition(token->Location().square->Position());
    token->ReplaceLandAnimation(position.y, DedoduvaConstants::tokenLandAnimationDuration,
                                DedoduvaConstants::tokenLandAnimationIntensity);
    if (token->HasFace() && !token->HasArrivalMatchDelay())
      AddCheckAndBuffer(token, context);
    else if (token->HasDonut())
      token->SetCheck(true);
    token->SetFinalArrival(false);
    if (!token->NeedsArrivalForResolve()) return;
    // The hit that it took on its way is felt now.
    token->SetArrivalForResolve(false);
    token->Touch(DedoduvaMatcher::Damage);
  }

  DedoduvaContext& context;
};

// Rockets hold back what could slide into their way. All squares that one has crossed share a countdown.
class DiagonalFallingBlockingTimerSystem : public Ecs::GroupSystem<DedoduvaEntity> {
 public:
  explicit DiagonalFallingBlockingTimerSystem(const EngineParts& engine)
      : GroupSystem(engine.context.GetGroup(DedoduvaMatcher::DiagonalFallingBlockTimer)) {}

  void Execute() override {
    lowered.clear();
    for (DedoduvaEntity* square : group) {
      float& secondsLeft = square->DiagonalFallingBlockTimer().secondsRef.Value();
      if (!Includes(lowered, &secondsLeft)) {
        secondsLeft -= DedoduvaConstants::secondsPerTick;
        lowered.push_back(&secondsLeft);
      }
      if (secondsLeft <= 0) square->RemoveDiagonalFallingBlockTimer();
    }
  }

 private:
  std::vector<const float*> lowered;
};

}  // namespace

const MakeSystem Systems::makeMoveTokenSystem = Make<MoveTokenSystem>;
const MakeSystem Systems::makeDetectNewMotionSystem = Make<DetectNewMotionSystem>;
const MakeSystem Systems::makeResolveTokenArrivalSystem = Make<ResolveTokenArrivalSystem>;
const MakeSystem Systems::makeResolveMotionIntentSystem = Make<ResolveMotionIntentSystem>;
const MakeSystem Systems::makeRemoveArrivalMatchDelaySystem = Make<RemoveArrivalMatchDelaySystem>;
const MakeSystem Systems::makeResolveTokenFinalArrivalSystem = Make<ResolveTokenFinalArrivalSystem>;
const MakeSystem Systems::makeDiagonalFallingBlockingTimerSystem = Make<DiagonalFallingBlockingTimerSystem>;

}  // namespace Vexo::Dedoduva
