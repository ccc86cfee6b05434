#include "engine/frame/constants.h"
#include "engine/frame/ports.h"
#include "engine/frame/systems.h"
#include "engine/frame/token_helpers.h"

// The hammer and the glove. The player has aimed them already; a timer on the token runs while they are
// shown.
namespace Vexo::Dedoduva {

namespace {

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
      if (ui) ui->OnPowerUpUsed(PowerUpType::Hammer);
    }
  }

  IDedoduvaUI* ui;
};

// Moves a token to a neighbouring square, for no turn and without firing blasters.
class GloveSystem : public Ecs::ReactiveSystem<DedoduvaEntity> {
 public:
  explicit GloveSystem(const EngineParts& engine)
      : ReactiveSystem(engine.context, {Removed(DedoduvaMatcher::MainTimer)}), ui(engine.ui) {}

 private:
  bool Filter(DedoduvaEntity* token) override { return token->HasGlovePowerUp() && !token->HasMainTimer(); }
  void React(const std::vector<DedoduvaEntity*>& tokens) override {
    for (DedoduvaEntity* token : tokens) {
      DedoduvaEntity* origin = token->Location().square;
      DedoduvaEntity* target = token->GlovePowerUp().targetSquare;
      token->RemoveGlovePowerUp();
      if (!IsSquareSwappable(origin) || !(IsSquareSwappable(target) || IsSquareEmpty(target))) {
        // Something fell or was matched there meanwhile.
        if (ui) ui->OnPowerUpCancelled();
        continue;
      }
      DedoduvaEntity* partner = target->HasContent() ? target->Content().sqob : nullptr;
      SwapContent(origin, target, true);
      // Nobody else may take an empty square before the token stands there.
      if (!partner) target->ReplaceMainTimer(DedoduvaConstants::tokenSwapDurationInSeconds);
      for (DedoduvaEntity* moved : {token, partner})
        if (moved && moved->HasBlaster()) moved->SetMoveBlasterWithoutTriggering(true);
      if (ui) ui->OnPowerUpUsed(PowerUpType::Glove);
    }
  }

  IDedoduvaUI* ui;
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

void ListPowerUps(SystemCatalog& systems) {
  systems.Add<HammerSystem>();
  systems.Add<GloveSystem>();
  systems.Add<RemoveGloveBlasterProtectionSystem>();
}

}  // namespace Vexo::Dedoduva
