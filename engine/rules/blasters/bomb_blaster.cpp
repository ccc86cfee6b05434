#include <cmath>

#include "engine/frame/asset_names.h"
#include "engine/frame/attempt.h"
#include "engine/frame/constants.h"
#include "engine/frame/grid_helpers.h"
#include "engine/frame/sound_keys.h"
#include "engine/frame/timers.h"
#include "engine/frame/token_helpers.h"
#include "engine/rules/blasters/blasters.h"
#include "engine/rules/timer_system.h"

// A bomb charges and clears the squares around it. Together with a line blaster it sweeps three rows and
// three columns instead.
namespace Vexo::Dedoduva {

namespace {

constexpr float hitSquareBlockTime = 0.4f;

class BombBlasterSystem : public FiringSystem {
 public:
  explicit BombBlasterSystem(const EngineParts& engine)
      : FiringSystem(engine.context,
                     {CheckResult::LineBlasterBombTriggered, CheckResult::BombBlasterTriggered,
                      CheckResult::BombBlasterDoubleTriggered}) {}

 private:
  void Fire(DedoduvaEntity* token, CheckResult result) override {
    token->ReplaceChargeAnimation(result);
    token->SetBoardsSpreader(TokenShouldSpreadBoards(token));
    if (result == CheckResult::LineBlasterBombTriggered)
      Charge(token, DedoduvaConstants::lineBombChargeTime,
             DedoduvaSoundKeys::blasterComboMushroomRocketStart);
    else if (result == CheckResult::BombBlasterDoubleTriggered)
      Charge(token, DedoduvaConstants::doubleBombBlasterChargeTime,
             DedoduvaSoundKeys::blasterComboMushroomMushroomStart);
    else
      Charge(token, DedoduvaConstants::bombBlasterChargeTime, DedoduvaSoundKeys::blasterBombPulse);
  }

  void Charge(DedoduvaEntity* token, float seconds, std::string_view sound) {
    token->ReplaceBombBlasterChargeTimer(seconds);
    AddSound(context, sound);
  }
};

void EndCharge(DedoduvaContext&, DedoduvaEntity* bomb) {
  bomb->Location().square->ReplaceBombBlasterProgress(bomb->Group().result, bomb->IsBoardsSpreader());
  AddResolvedIfHasNone(bomb, DestructionType::Hide);
}

class BombBlasterProgressSystem : public Ecs::ReactiveSystem<DedoduvaEntity> {
 public:
  explicit BombBlasterProgressSystem(const EngineParts& engine)
      : ReactiveSystem(engine.context, {Added(DedoduvaMatcher::BombBlasterProgress)}),
        context(engine.context) {}

 private:
  struct Explosion {
    float radius = 0;  // 0 is the square itself
    std::string_view view = DedoduvaAssetNames::bombEffectView;
    std::string_view sound;
  };

  static Explosion ExplosionOf(CheckResult result) {
    switch (result) {
      case CheckResult::LineBlasterBombTriggered:
        return {.sound = DedoduvaSoundKeys::blasterComboMushroomRocketEnd};
      case CheckResult::BombBlasterTriggered:
        return {.radius = DedoduvaConstants::bombRadius, .sound = DedoduvaSoundKeys::blasterBombExplode};
      case CheckResult::BombBlasterDoubleTriggered:
        return {.radius = DedoduvaConstants::doubleBombRadius,
                .view = DedoduvaAssetNames::doubleBombEffectView,
                .sound = DedoduvaSoundKeys::blasterComboMushroomMushroomEnd};
      default:
        return {};
    }
  }

  void React(const std::vector<DedoduvaEntity*>& squares) override {
    for (DedoduvaEntity* square : squares) {
      const auto [result, spreadBoards] = square->BombBlasterProgress();
      const Explosion explosion = ExplosionOf(result);
      ShowExplosion(square, explosion);
      if (result == CheckResult::LineBlasterBombTriggered) CreateBombRocket(square, spreadBoards);
      DamageArea(square->Position().VectorInt(), explosion.radius, spreadBoards);
      square->RemoveBombBlasterProgress();
    }
  }

  void ShowExplosion(const DedoduvaEntity* square, const Explosion& explosion) {
    DedoduvaEntity* effect = context.CreateEntity();
    effect->SetFX(true);
    effect->AddNeedAsset(explosion.view);
    effect->AddPosition(square->Position());
    effect->AddShockWave(0.5f, 0.2f, 3.f);
    effect->AddResolveTimer(DedoduvaConstants::bombBlasterExplosionDuration);
    context.SetCameraShake(true);
    if (!explosion.sound.empty()) AddSound(context, explosion.sound);
  }

  void DamageArea(Cell centre, float radius, bool spreadBoards) {
    const int reach = static_cast<int>(radius);
    for (int x = -reach; x <= reach; ++x)
      for (int y = -reach; y <= reach; ++y) {
        if (static_cast<float>(x * x + y * y) > radius * radius) continue;
        DedoduvaEntity* square = GetSquare(context.Grid(), centre + Cell{x, y});
        if (!square) continue;
        if (square->HasContent())
          ReplaceTimerWithMaxValue(square, DedoduvaMatcher::BlockSectionTimer, hitSquareBlockTime);
        BlastSquare(square, DestructionType::DestroyedByBomb, spreadBoards);
      }
  }

  // The rockets start beside the bomb, outwards, so that three rows and three columns are swept.
  void CreateBombRocket(DedoduvaEntity* centre, bool withBoards) {
    using enum Direction;
    static constexpr struct {
      Direction neighbour, first, second;
    } starts[] = {{N, N, None}, {NE, N, E}, {E, E, None}, {SE, S, E},
                  {S, S, None}, {SW, S, W}, {W, W, None}, {NW, N, W}};
    const Ref blockingTimer(0.75f);
    ReplaceTimerWithMaxValue(centre, DedoduvaMatcher::BlockSectionTimer, hitSquareBlockTime);
    for (const auto& [neighbour, first, second] : starts) {
      DedoduvaEntity* square = GetNeighbourSquare(centre, neighbour);
      if (!square) continue;
      ReplaceTimerWithMaxValue(square, DedoduvaMatcher::BlockSectionTimer, hitSquareBlockTime);
      for (Direction direction : {first, second})
        if (direction != None)
          CreateRocketWithCharge(context, direction, square->Position().VectorInt(), blockingTimer,
                                 withBoards, 0, false, DedoduvaSoundKeys::blasterLineWindUp);
    }
  }

  DedoduvaContext& context;
};

}  // namespace

const MakeSystem Systems::makeBombBlasterSystem = Make<BombBlasterSystem>;
const MakeSystem Systems::makeBombBlasterProgressSystem = Make<BombBlasterProgressSystem>;
const MakeSystem Systems::makeBombBlasterChargeTimer =
    CountDown(DedoduvaMatcher::BombBlasterChargeTimer, EndCharge);

}  // namespace Vexo::Dedoduva
