#include "engine/frame/asset_names.h"
#include "engine/frame/attempt.h"
#include "engine/frame/constants.h"
#include "engine/frame/directions.h"
#include "engine/frame/grid_helpers.h"
#include "engine/frame/sound_keys.h"
#include "engine/frame/timers.h"
#include "engine/frame/token_helpers.h"
#include "engine/rules/blasters/blasters.h"
#include "engine/rules/timer_system.h"

// A line blaster lets off rockets along its row or its column, and two of them in all four directions. So
// does a stack of planks when it is opened: its rockets lay boards.
namespace Vexo::Dedoduva {

static DedoduvaEntity* CreateRocketEntity(DedoduvaContext& context, Direction direction, Cell position,
                                          bool isBoardsSpreader, bool isCannonBarrel) {
  DedoduvaEntity* rocket = context.CreateEntity();
  rocket->AddNeedAsset(DedoduvaAssetNames::lineBlasterRocketView);
  rocket->AddLineBlaster(direction);
  rocket->AddPosition(static_cast<float>(position.x), static_cast<float>(position.y));
  rocket->SetBoardsSpreader(isBoardsSpreader);
  rocket->AddLineBlasterViewRotation(isCannonBarrel);
  return rocket;
}

void CreateRocket(DedoduvaContext& context, Direction direction, Cell position, bool isCannonBarrel,
                  bool isBoardsSpreader) {
  CreateRocketEntity(context, direction, position, isBoardsSpreader, isCannonBarrel)
      ->AddLineBlasterProgress(0.f, Ref(DedoduvaConstants::lineBlasterDiagonalBlocker), 0);
}

void CreateRocketWithCharge(DedoduvaContext& context, Direction direction, Cell position,
                            const Ref<float>& blockingTimer, bool isBoardsSpreader, float time,
                            bool isCannonBarrel, std::string_view soundKey) {
  AddSound(context, soundKey);
  DedoduvaEntity* rocket = CreateRocketEntity(context, direction, position, isBoardsSpreader, isCannonBarrel);
  if (time == 0) {
    rocket->AddLineBlasterProgress(0.f, blockingTimer, 0);
    return;
  }
  rocket->AddRocketChargeTimer(time);
  rocket->AddLineBlasterCharge(direction, blockingTimer);
}

static void CreateHorizontalRockets(const DedoduvaEntity* token, DedoduvaContext& context, bool withBoards) {
  const bool isInverted = token->LineBlasterViewRotation().isInverted;
  CreateRocket(context, Direction::E, token->Position().VectorInt(), !isInverted, withBoards);
  CreateRocket(context, Direction::W, token->Position().VectorInt(), isInverted, withBoards);
}

static void CreateVerticalRockets(const DedoduvaEntity* token, DedoduvaContext& context, bool withBoards) {
  const bool isInverted = token->LineBlasterViewRotation().isInverted;
  CreateRocket(context, Direction::N, token->Position().VectorInt(), !isInverted, withBoards);
  CreateRocket(context, Direction::S, token->Position().VectorInt(), isInverted, withBoards);
}

// Deals shock damage to the token's two neighbours beside the line.
static void ShockNeighboursAcross(const DedoduvaEntity* token, Direction line) {
  const auto [one, other] = GetClosestCardinalDirections(line);
  TokenApplyDamageToNeighbour(token, DamageType::Shock, one);
  TokenApplyDamageToNeighbour(token, DamageType::Shock, other);
}

void TriggerLineBlaster(DedoduvaEntity* token, BlasterType type, DedoduvaContext& context, bool withBoards,
                        DestructionType destruction) {
  // Hit by a rocket on its own line, it fires across; in a row, it does both.
  if (type == BlasterType::LineV) {
    const bool isCrossing = destruction == DestructionType::LineBlasterV;
    (isCrossing ? CreateHorizontalRockets : CreateVerticalRockets)(token, context, withBoards);
    ShockNeighboursAcross(token, Direction::N);
  } else {
    if (destruction == DestructionType::LineBlasterH) CreateVerticalRockets(token, context, withBoards);
    CreateHorizontalRockets(token, context, withBoards);
    ShockNeighboursAcross(token, Direction::E);
  }
  AddResolvedIfHasNone(token, DestructionType::Hide);
  PlayLineBlasterSound(context);
}

namespace {

class LineBlasterSystem : public FiringSystem {
 public:
  explicit LineBlasterSystem(const EngineParts& engine)
      : FiringSystem(engine.context,
                     {CheckResult::LineBlasterVTriggered, CheckResult::LineBlasterHTriggered,
                      CheckResult::LineBlasterDoubleTriggered, CheckResult::LineBlasterBoardsTriggered}) {}

 private:
  static constexpr float busyTime = 0.75f;

  void Fire(DedoduvaEntity* token, CheckResult result) override {
    const bool withBoards = TokenShouldSpreadBoards(token);
    const Ref blockingTimer(busyTime);
    const bool isDouble = result == CheckResult::LineBlasterDoubleTriggered;
    if (result == CheckResult::LineBlasterBoardsTriggered)
      FireBoards(token, blockingTimer);
    else if (isDouble)
      FireDouble(token, withBoards, blockingTimer);
    else
      FireSingle(token, result, withBoards, blockingTimer);

    if (result != CheckResult::LineBlasterBoardsTriggered) token->ReplaceChargeAnimation(result);
    token->ReplaceLineBlasterChargeTimer(isDouble ? DedoduvaConstants::doubleLineBlasterChargeTime
                                                  : DedoduvaConstants::lineBlasterChargeTime);
    DedoduvaEntity* square = token->Location().square;
    square->ReplaceDiagonalFallingBlockTimer(blockingTimer);
    square->ReplaceMainTimer(busyTime);
  }

  void FireSingle(DedoduvaEntity* token, CheckResult result, bool withBoards,
                  const Ref<float>& blockingTimer) {
    const Direction forward = result == CheckResult::LineBlasterHTriggered ? Direction::E : Direction::N;
    const bool isInverted = token->LineBlasterViewRotation().isInverted;
    for (Direction direction : {forward, Invert(forward)})
      CreateRocketWithCharge(context, direction, token->Position().VectorInt(), blockingTimer, withBoards,
                             DedoduvaConstants::lineBlasterChargeTime, isInverted != (direction == forward),
                             DedoduvaSoundKeys::blasterLineWindUp);
    ShockNeighboursAcross(token, forward);
  }

  void FireDouble(DedoduvaEntity* token, bool withBoards, const Ref<float>& blockingTimer) {
    for (Direction direction : cardinals)
      CreateRocketWithCharge(context, direction, token->Position().VectorInt(), blockingTimer, withBoards,
                             DedoduvaConstants::doubleLineBlasterChargeTime, false,
                             DedoduvaSoundKeys::blasterComboRocketRocketStart);
  }

  void FireBoards(const DedoduvaEntity* token, const Ref<float>& blockingTimer) {
    for (Direction direction : cardinals) CreateBoardsRocket(direction, token->Position(), blockingTimer);
  }

  // This rocket is invisible. The player sees only the boards that it lays.
  void CreateBoardsRocket(Direction direction, Core::Position position, const Ref<float>& blockingTimer) {
    AddSound(context, DedoduvaSoundKeys::blasterLineWindUp);
    DedoduvaEntity* rocket = context.CreateEntity();
    rocket->AddLineBlaster(direction);
    rocket->AddPosition(position);
    rocket->SetBoardsSpreader(true);
    rocket->AddLineBlasterProgress(0.f, blockingTimer, 0);
  }
};

// Moves the rockets, faster and faster, until they leave the board or come to a hole.
class LineBlasterProgressSystem : public Ecs::ReactiveSystem<DedoduvaEntity> {
 public:
  explicit LineBlasterProgressSystem(const EngineParts& engine)
      : ReactiveSystem(engine.context, {Added(DedoduvaMatcher::LineBlasterProgress)}),
        context(engine.context) {}

 private:
  // So close to a cell a rocket counts as there.
  static constexpr float tolerance = 0.1f;
  static constexpr float emptySquareBlockTime = 0.6f;

  bool Filter(DedoduvaEntity* rocket) override {
    return rocket->HasLineBlasterProgress() && !rocket->HasLineBlasterCharge();
  }
  void React(const std::vector<DedoduvaEntity*>& rockets) override {
    for (DedoduvaEntity* rocket : rockets) Move(rocket);
  }

  static DestructionType DestructionOf(Direction direction) {
    return IsVertical(direction) ? DestructionType::LineBlasterV : DestructionType::LineBlasterH;
  }

  void Move(DedoduvaEntity* rocket) {
    const Direction direction = rocket->LineBlaster().direction;
    const Vec2 position = rocket->Position().Vector();
    const Cell cell = SnapToVector2Int(position, tolerance);
    if (!IsValidPosition(context.Grid(), cell)) {
      AddResolvedIfHasNone(rocket, DestructionOf(direction));
      return;
    }
    Core::LineBlasterProgress& progress = rocket->LineBlasterProgress();
    const float step = DedoduvaConstants::lineBlasterBaseSpeed +
                       DedoduvaConstants::lineBlasterAcceleration * progress.ticksPassed;
    const Vec2 moved = position + ToVector2(direction) * step;
    rocket->ReplacePosition(moved.x, moved.y);
    const Cell next = SnapToVector2Int(moved, tolerance);
    if (next != cell) {
      DamageAtPosition(rocket, cell);
      DamageAtPosition(rocket, next);
      progress.squaresPassed |= ToBit(next, direction);
    }
    progress.ticksPassed += 1;
    rocket->Touch(DedoduvaMatcher::LineBlasterProgress);
  }

  void DamageAtPosition(DedoduvaEntity* rocket, Cell cell) {
    const Core::LineBlasterProgress& progress = rocket->LineBlasterProgress();
    const Direction direction = rocket->LineBlaster().direction;
    DedoduvaEntity* square = GetSquare(context.Grid(), cell);
    if (!square || (progress.squaresPassed & ToBit(cell, direction)) != 0) return;

    square->ReplaceShockWave(0.1f, 5.f, 1.1f);
    progress.diagonalBlockingTimeRef.Value() = DedoduvaConstants::lineBlasterDiagonalBlocker;
    square->ReplaceDiagonalFallingBlockTimer(progress.diagonalBlockingTimeRef);

    DedoduvaEntity* content = square->HasContent() ? square->Content().sqob : nullptr;
    // Boards are carried on from the first square that has them.
    if (content ? TokenShouldSpreadBoards(content) : square->IsBoards()) rocket->SetBoardsSpreader(true);
    const bool isProtected = square->HasLineProtectionTimer();
    if (rocket->IsBoardsSpreader() && !isProtected && CanBeCovered(content)) square->SetBoards(true);

    if (!content) {
      square->SetBlasterMark(true);
      ReplaceTimerWithMaxValue(square, DedoduvaMatcher::BlockSectionTimer, emptySquareBlockTime);
    } else if (!isProtected) {
      ReceiveBlasterDamage(content, DestructionOf(direction), rocket->IsBoardsSpreader());
    }
  }

  static bool CanBeCovered(const DedoduvaEntity* content) {
    return !content || (!content->IsWall() && (!content->HasParameters() || content->HasMotion()));
  }

  DedoduvaContext& context;
};

void LaunchRocket(DedoduvaContext&, DedoduvaEntity* rocket) {
  rocket->AddLineBlasterProgress(0.f, rocket->LineBlasterCharge().diagonalBlockingTimeRef, 0);
  rocket->RemoveLineBlasterCharge();
  rocket->SetRocketFire(true);
}

void EndCharge(DedoduvaContext& context, DedoduvaEntity* blaster) {
  AddResolvedIfHasNone(blaster, DestructionType::Hide);
  if (blaster->Group().result == CheckResult::LineBlasterDoubleTriggered)
    AddSound(context, DedoduvaSoundKeys::blasterComboRocketRocketEnd);
  else
    PlayLineBlasterSound(context);
}

}  // namespace

const MakeSystem Systems::makeLineBlasterSystem = Make<LineBlasterSystem>;
const MakeSystem Systems::makeLineBlasterProgressSystem = Make<LineBlasterProgressSystem>;
const MakeSystem Systems::makeRocketChargeTimer = CountDown(DedoduvaMatcher::RocketChargeTimer, LaunchRocket);
const MakeSystem Systems::makeLineBlasterChargeTimer =
    CountDown(DedoduvaMatcher::LineBlasterChargeTimer, EndCharge);

}  // namespace Vexo::Dedoduva
