#include <algorithm>

#include "engine/frame/constants.h"
#include "engine/frame/square_helpers.h"
#include "engine/frame/token_helpers.h"
#include "engine/frame/view/roles.h"
#include "engine/rules/timer_system.h"

// A blast pushes the tokens around it, which only their views show. The wave of two colour blasters goes over
// the whole board and hits every token on its way.
namespace Vexo::Dedoduva {

namespace {

Vec2 Normalized(Vec2 way) {
  const float length = way.Length();
  return length > 0 ? way / length : Vec2();
}

class ShockWaveSystem : public Ecs::ReactiveSystem<DedoduvaEntity> {
 public:
  explicit ShockWaveSystem(const EngineParts& engine)
      : ReactiveSystem(engine.context, {Added(DedoduvaMatcher::ShockWave)}),
        tokens(engine.context.GetGroup(AllOf(DedoduvaMatcher::Token, DedoduvaMatcher::Location))),
        shownTokens(engine.context.GetGroup(AllOf(DedoduvaMatcher::Token, DedoduvaMatcher::ShockWaveView))) {}

 private:
  // A token that sent one may be gone already.
  bool Filter(DedoduvaEntity* source) override { return source->HasShockWave(); }
  void React(const std::vector<DedoduvaEntity*>& sources) override {
    for (DedoduvaEntity* source : sources) {
      for (DedoduvaEntity* token : shownTokens)
        if (token != source && TokenIsMovable(token)) Push(token, source);
      if (source->HasNeutronShockWave()) SendNeutronWave(source);
      source->RemoveShockWave();
    }
  }

  static void Push(const DedoduvaEntity* token, const DedoduvaEntity* source) {
    const auto [intensity, decay, beginDecayDistance] = source->ShockWave();
    const Vec2 way = token->Position().Vector() - source->Position().Vector();
    const float distance = way.Length();
    const float decayed = std::max((distance - beginDecayDistance) * (decay + 1), 0.f);
    const Vec2 push = Normalized(way) * (intensity / (decayed + 1));
    const bool isNeutron = source->HasNeutronShockWave();
    token->ShockWaveView().component->AddImpact(
        push,
        distance * (isNeutron ? DedoduvaConstants::neutronShockWaveTimeOutFactor
                              : DedoduvaConstants::shockWaveTimeOutFactor),
        isNeutron ? DedoduvaConstants::neutronShockWaveDuration : DedoduvaConstants::shockWaveDuration);
  }

  // A new wave replaces one that is still on its way.
  void SendNeutronWave(const DedoduvaEntity* source) {
    for (DedoduvaEntity* token : tokens) {
      if (token == source) continue;
      const Vec2 way = token->Position().Vector() - source->Position().Vector();
      const float seconds = way.Length() * DedoduvaConstants::neutronShockWaveTimeOutFactor;
      token->Location().square->ReplaceNeutronShockWaveImpactTimer(seconds);
      token->ReplaceNeutronShockWave(source->NeutronShockWave().spreadsBoards, Normalized(way));
    }
  }

  const Ecs::Group<DedoduvaEntity>& tokens;
  const Ecs::Group<DedoduvaEntity>& shownTokens;
};

// A token that escapes the wave must lose its mark, or the board would never rest again.
void LoseMark(DedoduvaEntity* token) {
  if (!token->HasDamage() && !token->HasResolved()) token->RemoveNeutronShockWave();
}

void StrikeSquare(DedoduvaContext& context, DedoduvaEntity* square) {
  square->SetBlasterMark(true);
  DedoduvaEntity* token = square->HasContent() ? square->Content().sqob : nullptr;
  if (token && token->HasNeutronShockWave()) {
    ReceiveBlasterDamage(token, DestructionType::NeutronShockWave, token->NeutronShockWave().spreadsBoards);
    LoseMark(token);
  }
  if (!context.GetGroup(DedoduvaMatcher::NeutronShockWaveImpactTimer).Empty()) return;
  // The wave is over. Some tokens have left the square on which it looked for them.
  for (DedoduvaEntity* missed : context.GetGroup(DedoduvaMatcher::NeutronShockWave)) LoseMark(missed);
}

}  // namespace

const MakeSystem Systems::makeShockWaveSystem = Make<ShockWaveSystem>;
const MakeSystem Systems::makeNeutronShockWaveImpactTimer =
    CountDown(DedoduvaMatcher::NeutronShockWaveImpactTimer, StrikeSquare);

}  // namespace Vexo::Dedoduva
