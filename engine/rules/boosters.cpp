/*
 * Runs the chosen boosters in turn at the start of a level and holds back the player's input until
 * the last has finished. BoosterSystem builds an IBooster from each config, and its Start queues
 * one BoosterIntroAnimation entity per booster. Execute works on the first entity of the group: it
 * calls the booster's Start, then Tick, and at the end Complete, after which the entity is
 * destroyed and the next one has its turn. The boosters change the board through components that
 * other systems read, such as PlacementBlaster and SmartModifier.
 */
#include <algorithm>
#include <memory>

#include "engine/frame/booster_config.h"
#include "engine/frame/constants.h"
#include "engine/frame/feature.h"
#include "engine/frame/grid_helpers.h"
#include "engine/frame/random.h"
#include "engine/frame/spawning.h"
#include "engine/frame/systems.h"
#include "platform/base/error.h"

// What the player took along into the level acts once, when play begins.
namespace Vexo::Dedoduva {

// Times are in seconds since the booster's turn began.
class IBooster {
 public:
  virtual ~IBooster() = default;
  // Known once it has started.
  virtual float MaxDuration() const = 0;
  // The animations may be null, so an implementation has to test them before use.
  virtual void Start(DedoduvaContext& context, IDedoduvaWorldAnimations* animations) = 0;
  // The first call follows Start in the same Execute and gets 0 seconds.
  virtual void Tick(DedoduvaContext&, float) {}
  virtual void Complete(DedoduvaContext&) {}
};

namespace {

// Puts blasters in the place of some pieces.
class PlacementBooster : public IBooster {
 public:
  explicit PlacementBooster(const PlacementBoosterConfig& config) : config(config) {}

  // With no square found, the 0 lets Execute finish this booster in the tick in which it started.
  float MaxDuration() const override { return cells.empty() ? 0 : duration; }

  void Start(DedoduvaContext& context, IDedoduvaWorldAnimations* animations) override {
    for (BlasterType type : config.blasterTypes) {
      // The configured direction of a line does not count; it is drawn anew.
      if (IsLine(type))
        type = context.Random().instance->Next(2) == 0 ? BlasterType::LineH : BlasterType::LineV;
      const DedoduvaEntity* square = FindPlacementBlasterSquare(context, cells);
      // A type without a square is dropped whole, so that cells and types keep matching indices.
      if (!square) continue;
      cells.push_back(square->Position().VectorInt());
      types.push_back(type);
    }
    if (animations && !cells.empty())
      animations->PlayPlacementBoosterSfx(
          FindFirst([](BlasterType type) { return type == BlasterType::Bomb; }), FindFirst(IsLine));
  }

  void Tick(DedoduvaContext& context, float seconds) override {
    // Tick goes on being called until the duration is over, so the flag keeps the blasters from
    // being placed again.
    if (isPlaced || seconds < DedoduvaConstants::placementBoosterSpawnBlasterTime) return;
    isPlaced = true;
    for (std::size_t i = 0; i < cells.size(); ++i) {
      DedoduvaEntity* square = GetSquare(context.Grid(), cells[i]);
      // PlacementBlasterSystem takes over from here and may still move the blaster to another
      // square. The shock wave stays at the cell chosen in Start.
      square->ReplacePlacementBlaster(types[i]);
      square->ReplaceShockWave(0.2f, 5.f, 2.f);
    }
  }

 private:
  // Has to exceed placementBoosterSpawnBlasterTime, or the booster would end before it has placed
  // anything.
  static constexpr float duration = 2;

  static bool IsLine(BlasterType type) { return type == BlasterType::LineV || type == BlasterType::LineH; }

  // The cell {-1, -1} stands for no match.
  Cell FindFirst(bool (*test)(BlasterType type)) const {
    const auto found = std::find_if(types.begin(), types.end(), test);
    return found == types.end() ? Cell{-1, -1} : cells[static_cast<std::size_t>(found - types.begin())];
  }

  PlacementBoosterConfig config;
  std::vector<Cell> cells;
  std::vector<BlasterType> types;  // of the blaster for each cell
  bool isPlaced = false;
};

// Smart blasters let go of more kites in this level.
class SmartBooster : public IBooster {
 public:
  explicit SmartBooster(const SmartBoosterConfig& config) : config(config) {}

  float MaxDuration() const override { return DedoduvaConstants::smartBoosterDuration; }
  void Start(DedoduvaContext& context, IDedoduvaWorldAnimations* animations) override {
    // CountKites reads these as full numbers: a singleAmount of 2 means two kites, not two more.
    // There is no Complete to take them back, so they outlast the animation.
    context.ReplaceSmartModifier(config.singleAmount, config.combinationAmount);
    if (animations) animations->PlaySmartBoosterAnimation();
  }

 private:
  SmartBoosterConfig config;
};

class TurnBooster : public IBooster {
 public:
  explicit TurnBooster(const TurnBoosterConfig& config) : config(config) {}

  float MaxDuration() const override { return DedoduvaConstants::turnBoosterDuration; }
  void Start(DedoduvaContext& context, IDedoduvaWorldAnimations* animations) override {
    // The flag is set before the amounts change and stays until Complete. With 20 turns and an
    // amount of 5, both components become 25, and the animation is told 25 and 20.
    context.SetBlockTurnViewUpdate(true);
    const int before = context.SafeTurns().amount;
    context.ReplaceSafeTurns(before + config.amount);
    context.ReplaceProcessedTurns(before + config.amount);
    if (animations) animations->PlayTurnBoosterAnimation(before + config.amount, before, config);
  }
  void Complete(DedoduvaContext& context) override { context.SetBlockTurnViewUpdate(false); }

 private:
  TurnBoosterConfig config;
};

// The casts are unchecked, so Type() must match the real class of the config. None, or a value
// without a case, ends in the exception.
std::unique_ptr<IBooster> CreateBooster(const BoosterConfig& config) {
  switch (config.Type()) {
    case BoosterType::Placement:
      return std::make_unique<PlacementBooster>(static_cast<const PlacementBoosterConfig&>(config));
    case BoosterType::Smart:
      return std::make_unique<SmartBooster>(static_cast<const SmartBoosterConfig&>(config));
    case BoosterType::Turns:
      return std::make_unique<TurnBooster>(static_cast<const TurnBoosterConfig&>(config));
    case BoosterType::None:
      break;
  }
  throw OutOfRange("config");
}

// Plays the boosters one after the other. The player has to wait for them.
class BoosterSystem : public Ecs::GroupSystem<DedoduvaEntity>, public IStartSystem {
 public:
  explicit BoosterSystem(const EngineParts& engine)
      : GroupSystem(engine.context.GetGroup(DedoduvaMatcher::BoosterIntroAnimation)), engine(engine) {
    for (const auto& config : engine.activeBoosters) boosters.push_back(CreateBooster(*config));
    if (engine.worldAnimations) engine.worldAnimations->PrepareAnimationFor(engine.activeBoosters);
  }

  void Start() override {
    // Without boosters the input is never overridden, and the callback comes at once.
    if (boosters.empty()) return TellFinished();
    engine.contexts.input.ReplaceOverrideInput();
    engine.context.SetIntroAnimationPlaying(true);
    // The entities hold plain pointers; the boosters vector owns the objects and must keep them
    // until the last entity has gone.
    for (const auto& booster : boosters)
      engine.context.CreateEntity()->AddBoosterIntroAnimation(0.f, booster.get());
  }

  void Execute() override {
    DedoduvaEntity* intro = group.First();
    // Bound by reference, so that the added time is stored in the component.
    auto& [seconds, booster] = intro->BoosterIntroAnimation();
    if (seconds <= 0) booster->Start(engine.context, engine.worldAnimations);
    booster->Tick(engine.context, seconds);
    seconds += DedoduvaConstants::secondsPerTick;
    // MaxDuration is asked only after Start, since PlacementBooster doesn't know its cells before.
    if (seconds <= booster->MaxDuration()) return;

    // Complete must come before Destroy, because booster refers into the component of that entity.
    booster->Complete(engine.context);
    intro->Destroy();
    if (!group.Empty()) return;
    engine.contexts.input.RemoveOverrideInput();
    engine.context.SetIntroAnimationPlaying(false);
    TellFinished();
  }

 private:
  void TellFinished() const {
    if (const auto& finished = engine.callbacks.boosterAnimationsFinished) finished();
  }

  // Only a reference, so the engine parts must outlive this system.
  const EngineParts& engine;
  std::vector<std::unique_ptr<IBooster>> boosters;
};

}  // namespace

const MakeSystem Systems::makeBoosterSystem = Make<BoosterSystem>;

}  // namespace Vexo::Dedoduva
