#include "puzzle/flow/pursuits_collector.h"

#include "engine/frame/kinds.h"
#include "state/levels/dedoduva_session.h"

namespace Vexo::Pimlo {

using namespace Dedoduva;

namespace {

class PursuitsCollectorSystem final : public Ecs::ReactiveSystem<DedoduvaEntity> {
 public:
  PursuitsCollectorSystem(DedoduvaContext& context, PursuitCounts& counts)
      : ReactiveSystem(context, {AddedOrRemoved(DedoduvaMatcher::Messages)}),
        context(context),
        counts(counts) {}

 private:
  void React(const std::vector<DedoduvaEntity*>&) override {
    for (const DedoduvaMessage& message : context.Messages().queue) CountMessage(counts, message.enumValue);
  }

  DedoduvaContext& context;
  PursuitCounts& counts;
};

void CountWithAny(PursuitCounts& counts, PursuitType type, std::string name) {
  Increment(counts, {type, "Any"});
  Increment(counts, {type, std::move(name)});
}

// A line blaster with a bomb counts as "LineBlaster,Any", "BombBlaster,Any" and "LineBlaster,BombBlaster".
void CountCombination(PursuitCounts& counts, CombinableBlasterType combination) {
  using enum CombinableBlasterType;
  std::vector<std::string> names;
  for (CombinableBlasterType kind : {LineBlaster, BombBlaster, SmartBlaster, ColorBombBlaster})
    if (ContainsFlag(combination, kind)) names.push_back(NameOf(kind));
  if (names.empty()) return;
  for (const std::string& name : names) Increment(counts, {PursuitType::Combination, name + ",Any"});
  Increment(counts, {PursuitType::Combination, names.front() + "," + names.back()});
}

bool IsRestedBonus(const BoosterConfig& booster) {
  return booster.Type() == BoosterType::Turns && static_cast<const TurnBoosterConfig&>(booster).isRestedBonus;
}

}  // namespace

MakeSystem MakePursuitsCollectorSystem(PursuitCounts& counts) {
  return [&counts](const EngineParts& engine) {
    return std::make_unique<PursuitsCollectorSystem>(engine.context, counts);
  };
}

void CountMessage(PursuitCounts& counts, EnumValue message) {
  if (message.Is<FaceColor>())
    CountWithAny(counts, PursuitType::Pieces, message.Name());
  else if (const auto blaster = message.As<BlasterType>())
    CountWithAny(counts, PursuitType::Blaster, NameOf(ToCombinableBlasterType(*blaster)));
  else if (const auto combination = message.As<CombinableBlasterType>())
    CountCombination(counts, *combination);
  else if (message.Is<PowerUpType>())
    Increment(counts, {PursuitType::PowerUp, message.Name()});
}

void UpdatePursuitsMessagesFromSession(PursuitCounts& counts, const DedoduvaSession& session) {
  for (const auto& booster : session.activeBoosters)
    if (!IsRestedBonus(*booster)) Increment(counts, {PursuitType::Booster, NameOf(booster->Type())});
  if (session.level->AsMapLevel() && session.ProgressDelta() > 0)
    Increment(counts, {PursuitType::Stars, std::nullopt}, session.ProgressDelta());
}

}  // namespace Vexo::Pimlo
