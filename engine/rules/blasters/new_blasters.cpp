#include "engine/frame/constants.h"
#include "engine/frame/spawning.h"
#include "engine/frame/systems.h"
#include "engine/frame/token_helpers.h"

// Blasters that come to the board without a match, and the moment in which a new one is safe.
namespace Vexo::Dedoduva {

namespace {

// Puts a blaster in the place of a piece. It is born as soon as the piece has gone.
class PlacementBlasterSystem : public Ecs::ReactiveSystem<DedoduvaEntity> {
 public:
  explicit PlacementBlasterSystem(const EngineParts& engine)
      : ReactiveSystem(engine.context, {Added(DedoduvaMatcher::PlacementBlaster)}), context(engine.context) {}

 private:
  void React(const std::vector<DedoduvaEntity*>& squares) override {
    for (DedoduvaEntity* square : squares) {
      const BlasterType type = square->PlacementBlaster().blasterType;
      square->RemovePlacementBlaster();
      // Since the square was chosen, something may have fallen there that a goal needs.
      if (!IsReplaceable(square)) square = FindPlacementBlasterSquare(context);
      if (square) Place(square, type);
    }
  }

  static bool IsReplaceable(const DedoduvaEntity* square) {
    if (!square->HasContent()) return true;
    const DedoduvaEntity* token = square->Content().sqob;
    return token->HasFace() && !token->HasParameters();
  }

  static void Place(DedoduvaEntity* square, BlasterType type) {
    square->ReplaceBlasterSpawner(type);
    if (!square->HasContent()) return;
    square->Content().sqob->SetIgnoreGoal(true);
    AddResolvedIfHasNone(square->Content().sqob, DestructionType::Placement);
  }

  DedoduvaContext& context;
};

// A new blaster is neither fired nor destroyed for a moment.
class RemoveSpawnedBlasterProtectionSystem : public Ecs::GroupSystem<DedoduvaEntity> {
 public:
  explicit RemoveSpawnedBlasterProtectionSystem(const EngineParts& engine)
      : GroupSystem(engine.context.GetGroup(DedoduvaMatcher::SpawnProtectedBlaster)) {}

  void Execute() override {
    for (DedoduvaEntity* blaster : group) {
      float& secondsLeft = blaster->SpawnProtectedBlaster().duration;
      secondsLeft -= DedoduvaConstants::secondsPerTick;
      if (secondsLeft <= 0) blaster->RemoveSpawnProtectedBlaster();
    }
  }
};

}  // namespace

const MakeSystem Systems::makePlacementBlasterSystem = Make<PlacementBlasterSystem>;
const MakeSystem Systems::makeRemoveSpawnedBlasterProtectionSystem =
    Make<RemoveSpawnedBlasterProtectionSystem>;

}  // namespace Vexo::Dedoduva
