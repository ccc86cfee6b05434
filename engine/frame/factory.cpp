#include "engine/frame/factory.h"

#include "engine/frame/asset_names.h"

namespace Vexo::Dedoduva {

namespace {

using namespace DedoduvaMatcher;

constexpr Requirements isFree{.falseForAny = {Content, MainTimer}};
constexpr Requirements squareNotBusy{.falseForAny = {MotionIntent, MainTimer}, .trueRequires = {Content}};
constexpr Requirements tokenNotBusy{
    .falseForAny = {Check, Group, Unswap, MainTimer, Shuffle, Resolved, MatchBufferTimer, Motion, Damage,
                    SwapAnimation, DissolveAnimation, ShuffleAnimation, LineProtectionTimer,
                    RevealDamageTimer, NeutronShockWaveImpactTimer, DoubleNeutronDissolveTimer,
                    ArrivalMatchDelay, ResolveTimer},
    .trueRequires = {Token}};
constexpr Requirements fallable{.falseForAny = {Swap, GlovePowerUp, IgnoreGravity}};
constexpr Requirements matchable{.falseForAny = {MainTimer, SwapAnimation, DissolveAnimation, Resolved,
                                                 Motion, Damage, MatchBlockedByParameter},
                                 .trueRequires = {Token, Face}};

}  // namespace

DedoduvaEntity* CreateSquare(DedoduvaContext& context, int x, int y) {
  DedoduvaEntity* square = context.CreateEntity();
  square->SetSquare(true);
  square->AddPosition(static_cast<float>(x), static_cast<float>(y));
  square->AddFallingMark(0);
  square->AddIsFree(square, &isFree);
  square->AddSquareNotBusyIndicator(square, &squareNotBusy);
  return square;
}

DedoduvaEntity* CreateBaseSquareObject(DedoduvaContext& context) {
  DedoduvaEntity* object = context.CreateEntity();
  object->AddBlasterPositionTimeStamp(-1);
  object->AddTokenNotBusyIndicator(object, &tokenNotBusy);
  object->AddTokenAdditionalFallableRequirements(object, &fallable);
  object->AddMatchableIndicator(object, &matchable);
  return object;
}

DedoduvaEntity* CreateBaseToken(DedoduvaContext& context) {
  DedoduvaEntity* token = CreateBaseSquareObject(context);
  token->SetToken(true);
  token->AddDamageable(DamageType::Blaster | DamageType::Match);
  token->SetSwappable(true);
  return token;
}

DedoduvaEntity* CreateDummyToken(DedoduvaContext& context) {
  DedoduvaEntity* token = CreateBaseSquareObject(context);
  token->SetToken(true);
  token->SetEmptyParameterHolder(true);
  token->SetNoShockDamage(true);
  token->AddNeedAsset(DedoduvaAssetNames::pieceView);
  return token;
}

}  // namespace Vexo::Dedoduva
