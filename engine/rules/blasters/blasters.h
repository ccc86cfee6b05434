#pragma once

#include <string_view>
#include <vector>

#include "engine/ecs/system.h"
#include "engine/entities/contexts.h"

// What the blasters have in common. How each of them gets fired is always the same: its token receives a
// `Group` with the result, and the system of that kind takes it up.
namespace Vexo::Dedoduva {

// Fires blasters. A new blaster, and one that was only moved, is left alone.
class FiringSystem : public Ecs::ReactiveSystem<DedoduvaEntity> {
 public:
  FiringSystem(DedoduvaContext& context, std::vector<CheckResult> results);

 protected:
  bool Filter(DedoduvaEntity* token) override;
  void React(const std::vector<DedoduvaEntity*>& tokens) override;
  virtual void Fire(DedoduvaEntity* token, CheckResult result) = 0;

  DedoduvaContext& context;

 private:
  std::vector<CheckResult> results;  // that it takes up
};

// Hits what stands on a square. An empty one shows the blast, and is covered where boards are spread.
void BlastSquare(DedoduvaEntity* square, DestructionType destruction, bool spreadsBoards);
// What a blaster does, on a square without one: a kite has carried it there.
void PlaceBlasterEffectOnSquare(DedoduvaEntity* square, BlasterType type, DedoduvaContext& context,
                                bool isBoardsSpreader);

// Rockets fly along a row or column up to the first hole and hit what they pass. `isCannonBarrel` tells which
// one of a pair shows the barrel of the cannon.
void CreateRocket(DedoduvaContext& context, Direction direction, Cell position, bool isCannonBarrel,
                  bool isBoardsSpreader);
// Flies off after `time` seconds. Rockets that start together share the timer with which they hold back
// tokens beside their way.
void CreateRocketWithCharge(DedoduvaContext& context, Direction direction, Cell position,
                            const Ref<float>& blockingTimer, bool isBoardsSpreader, float time,
                            bool isCannonBarrel, std::string_view soundKey);
// Without a charge, when the token was destroyed.
void TriggerLineBlaster(DedoduvaEntity* token, BlasterType type, DedoduvaContext& context, bool withBoards,
                        DestructionType destruction);

}  // namespace Vexo::Dedoduva
