#include "engine/frame/ports.h"
#include "engine/frame/systems.h"
#include "engine/rules/rules.h"

namespace Vexo::Dedoduva {

constexpr Ecs::Matcher busy = AnyOf(
    DedoduvaMatcher::Motion, DedoduvaMatcher::MatchBufferTimer, DedoduvaMatcher::ShuffleTimer,
    DedoduvaMatcher::Arrival, DedoduvaMatcher::MainTimer, DedoduvaMatcher::Check, DedoduvaMatcher::Swap,
    DedoduvaMatcher::Unswap, DedoduvaMatcher::Resolved, DedoduvaMatcher::ColorBlasterFreezeFlag,
    DedoduvaMatcher::BlockSectionTimer, DedoduvaMatcher::DissolveAnimation, DedoduvaMatcher::SwapAnimation,
    DedoduvaMatcher::SmartBlastProgress, DedoduvaMatcher::LineBlasterCharge,
    DedoduvaMatcher::LineBlasterProgress, DedoduvaMatcher::BombBlasterChargeTimer,
    DedoduvaMatcher::LineBlasterChargeTimer, DedoduvaMatcher::BombBlasterProgress,
    DedoduvaMatcher::ColorBlasterProgress, DedoduvaMatcher::FinalArrival, DedoduvaMatcher::MotionIntent,
    DedoduvaMatcher::ArrivalMatchDelay, DedoduvaMatcher::ShuffleOutcomeTimer, DedoduvaMatcher::ShuffleOutcome,
    DedoduvaMatcher::RevealDamageTimer, DedoduvaMatcher::NeutronShockWaveImpactTimer,
    DedoduvaMatcher::DoubleNeutronDissolveTimer, DedoduvaMatcher::SmartChargeTimer,
    DedoduvaMatcher::RocketChargeTimer, DedoduvaMatcher::NeutronShockWave, DedoduvaMatcher::SmartBlaster,
    DedoduvaMatcher::DiagonalFallingBlockTimer, DedoduvaMatcher::PlacementBlaster,
    DedoduvaMatcher::ResolveTimer, DedoduvaMatcher::ForcedShuffle);

namespace {

// Knows whether anything on the board still moves or resolves. The board rests only after one whole tick
// without a busy entity; hints, shuffles and the end of the level wait for that change.
class BusyFlagSystem : public Ecs::IExecuteSystem {
 public:
  explicit BusyFlagSystem(const EngineParts& engine)
      : context(engine.context), ui(engine.ui), busyEntities(context.GetGroup(busy)) {
    context.SetBusyFlag({.isBusy = true});
  }

  void Execute() override {
    const Core::BusyFlag before = context.BusyFlag();
    const bool hasBusyEntities = !busyEntities.Empty();
    const bool isBusy = hasBusyEntities || before.hadBusyEntitiesLastTurn;
    if (isBusy && !before.isBusy) context.SetBoardDirty(true);
    if (isBusy != before.isBusy && ui) ui->UpdateBusyState(isBusy);
    if (isBusy != before.isBusy || hasBusyEntities != before.hadBusyEntitiesLastTurn)
      context.ReplaceBusyFlag(isBusy, hasBusyEntities);
  }

 private:
  DedoduvaContext& context;
  IDedoduvaUI* ui;
  const Ecs::Group<DedoduvaEntity>& busyEntities;
};

}  // namespace

const MakeSystem Systems::makeBusyFlagSystem = Make<BusyFlagSystem>;

}  // namespace Vexo::Dedoduva
