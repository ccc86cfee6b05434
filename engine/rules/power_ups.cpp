#include "engine/frame/attempt.h"
#include "engine/frame/constants.h"
#include "engine/frame/ports.h"
#include "engine/frame/queries.h"
#include "engine/frame/systems.h"
#include "engine/frame/token_helpers.h"

// The hammer and the glove. The player has aimed them already; a timer on the token runs while they are
// shown.
namespace Vexo::Dedoduva {

namespace {

// A piece is part of no match while a power-up aims at it, so a line may have formed through it unnoticed.
void CheckReleased(DedoduvaEntity* token) {
  if (token->MatchableIndicator()) token->SetCheck(true);
}

class HammerSystem : public Ecs::ReactiveSystem<DedoduvaEntity> {
 public:
  explicit HammerSystem(const EngineParts& engine)
      : ReactiveSystem(engine.context, {Removed(DedoduvaMatcher::MainTimer)}), ui(engine.ui) {}

 private:
  bool Filter(DedoduvaEntity* token) override { return token->IsHammerPowerUp() && !token->HasMainTimer(); }
  void React(const std::vector<DedoduvaEntity*>& tokens) override {
    for (DedoduvaEntity* token : tokens) {
      token->ReplaceShockWave(0.5f, 2.f, 1.f);
      ReceiveBlasterDamage(token, DestructionType::ColorBlaster, false);
      token->SetHammerPowerUp(false);
      CheckReleased(token);  // if it was out of the hammer's reach
      if (ui) ui->OnPowerUpUsed(PowerUpType::Hammer);
    }
  }

  IDedoduvaUI* ui;
};

// Moves a token to a neighbouring square, for no turn and without firing blasters. Play goes on during the
// warm-up, so the glove lets go when one of the two tokens is being destroyed or is on its way elsewhere.
class GloveSystem : public Ecs::ReactiveSystem<DedoduvaEntity> {
 public:
  explicit GloveSystem(const EngineParts& engine)
      : ReactiveSystem(engine.context, {Removed(DedoduvaMatcher::MainTimer)}),
        context(engine.context),
        ui(engine.ui),
        swapping(context.GetGroup(DedoduvaMatcher::Swap)) {}

 private:
  bool Filter(DedoduvaEntity* token) override { return token->HasGlovePowerUp() && !token->HasMainTimer(); }
  void React(const std::vector<DedoduvaEntity*>& tokens) override {
    for (DedoduvaEntity* token : tokens) {
      DedoduvaEntity* target = token->GlovePowerUp().targetSquare;
      token->RemoveGlovePowerUp();
      if (CanMove(token) && CanEnter(target))
        Move(token, target);
      else
        CallOff(token);
    }
  }

  // A piece that only waits for its next check can move: it is checked where it arrives.
  static bool CanMove(const DedoduvaEntity* token) {
    using namespace DedoduvaMatcher;
    if (!token->IsSwappable() || token->HasSwap() || (token->HasBlaster() && token->HasGroup())) return false;
    return token->TokenNotBusyIndicator().GetValueWithout({MatchBufferTimer, ArrivalMatchDelay, Group});
  }

  // An empty square may be promised to a new blaster, or to a token whose swap can still be undone.
  bool CanEnter(const DedoduvaEntity* square) const {
    if (square->HasContent()) return CanMove(square->Content().sqob);
    return !square->HasBlasterSpawner() && !Any(swapping, [square](const DedoduvaEntity* token) {
      return token->Swap().originSquare == square;
    });
  }

  void Move(DedoduvaEntity* token, DedoduvaEntity* target) {
    DedoduvaEntity* partner = target->HasContent() ? target->Content().sqob : nullptr;
    SwapContent(token->Location().square, target, true);
    Lift(token);
    if (partner)
      Lift(partner);
    else  // Nobody else may take the square before the token stands there.
      target->ReplaceMainTimer(DedoduvaConstants::tokenSwapDurationInSeconds);
    AddMessage(context, PowerUpType::Glove, 0);
    if (ui) ui->OnPowerUpUsed(PowerUpType::Glove);
  }

  static void Lift(DedoduvaEntity* token) {
    if (token->HasMatchBufferTimer()) token->RemoveMatchBufferTimer();
    if (token->HasArrivalMatchDelay()) token->RemoveArrivalMatchDelay();
    if (token->HasGroup()) token->RemoveGroup();
    if (token->HasBlaster()) token->SetMoveBlasterWithoutTriggering(true);
  }

  void CallOff(DedoduvaEntity* token) {
    CheckReleased(token);
    if (ui) ui->OnPowerUpCancelled();
  }

  DedoduvaContext& context;
  IDedoduvaUI* ui;
  const Ecs::Group<DedoduvaEntity>& swapping;
};

// The check of a moved blaster fires it like any other. It is kept from going off, and from then on it is an
// ordinary blaster again.
class RemoveGloveBlasterProtectionSystem : public Ecs::ReactiveSystem<DedoduvaEntity> {
 public:
  explicit RemoveGloveBlasterProtectionSystem(const EngineParts& engine)
      : ReactiveSystem(engine.context, {Added(movedAndFired)}) {}

 private:
  static constexpr Ecs::Matcher movedAndFired =
      AllOf(DedoduvaMatcher::Group, DedoduvaMatcher::MoveBlasterWithoutTriggering);

  bool Filter(DedoduvaEntity* blaster) override { return movedAndFired.Matches(blaster->Components()); }
  void React(const std::vector<DedoduvaEntity*>& blasters) override {
    for (DedoduvaEntity* blaster : blasters) {
      blaster->SetMoveBlasterWithoutTriggering(false);
      blaster->RemoveGroup();
    }
  }
};

}  // namespace

const MakeSystem Systems::makeHammerSystem = Make<HammerSystem>;
const MakeSystem Systems::makeGloveSystem = Make<GloveSystem>;
const MakeSystem Systems::makeRemoveGloveBlasterProtectionSystem = Make<RemoveGloveBlasterProtectionSystem>;

}  // namespace Vexo::Dedoduva
