#pragma once

#include <string_view>
#include <vector>

#include "engine/ecs/system.h"
#include "engine/entities/contexts.h"

// The code that all blasters share. Every blaster is fired in the same way: its token receives a `Group` with
// a CheckResult, and the FiringSystem for that result handles it.
namespace Vexo::Dedoduva {

// The base of the systems that fire blasters. It skips a blaster that is new or was only moved.
class FiringSystem : public Ecs::ReactiveSystem<DedoduvaEntity> {
 public:
  FiringSystem(DedoduvaContext& context, std::vector<CheckResult> results);

 protected:
  bool Filter(DedoduvaEntity* token) override;
  void React(const std::vector<DedoduvaEntity*>& tokens) override;
  virtual void Fire(DedoduvaEntity* token, CheckResult result) = 0;

  DedoduvaContext& context;

 private:
  std::vector<CheckResult> results;  // the results that this system handles
};

// Hits the token on a square. An empty square shows the blast, and is covered with boards if `spreadsBoards`.
void BlastSquare(DedoduvaEntity* square, DestructionType destruction, bool spreadsBoards);
// Sets off a blaster's effect on a square to which a kite has carried it.
void PlaceBlasterEffectOnSquare(DedoduvaEntity* square, BlasterType type, DedoduvaContext& context,
                                bool isBoardsSpreader);

// Rockets fly along a row or column up to the first hole and hit what they pass. `isCannonBarrel` tells which
// one of a pair shows the barrel of the cannon.
void CreateRocket(DedoduvaContext& context, Direction direction, Cell position, bool isCannonBarrel,
                  bool isBoardsSpreader);
// Creates a rocket that flies off after `time` seconds. Rockets that start together share `blockingTimer`,
// which holds back the tokens beside their path.
void CreateRocketWithCharge(DedoduvaContext& context, Direction direction, Cell position,
                            const Ref<float>& blockingTimer, bool isBoardsSpreader, float time,
                            bool isCannonBarrel, std::string_view soundKey);
// Fires a line blaster at once, without a charge, because its token was destroyed.
void TriggerLineBlaster(DedoduvaEntity* token, BlasterType type, DedoduvaContext& context, bool withBoards,
                        DestructionType destruction);

}  // namespace Vexo::Dedoduva
