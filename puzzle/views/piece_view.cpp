#include "puzzle/views/piece_view.h"

#include "platform/base/error.h"
#include "platform/motion/moves.h"

namespace Vexo::Pimlo {

using Dedoduva::DestructionType;

void PieceView::Fields(FieldVisitor& f) {
  TokenView::Fields(f);
  f.Each(NAMED(faceColorLib, glowFaceLib, jewelFaceLib, donutFaceLib, faceTints, match, colorBombTokenHit,
               smartBlasterTakeOffHit, smartBlasterLandingHit, glowFaceRenderer, shinyRenderer,
               blasterSuctionCurve, donutSuctionCurve));
}

void PieceView::Init(Dedoduva::Ecs::EntityHandle<DedoduvaEntity> newEntity, Object* newBoard,
                     IDedoduvaSoundService* newSoundService) {
  mainSprite->SetSprite({});
  mainSprite->SetColour({});
  glowFaceRenderer->SetEnabled(false);
  shinyRenderer->SetEnabled(false);
  smartBlasterTakeOffHit->Owner().SetLocalAngles({});
  for (const Handle<Animator>& hit :
       {match, colorBombTokenHit, smartBlasterTakeOffHit, smartBlasterLandingHit})
    hit->Owner().SetActive(false);
  TokenView::Init(newEntity, newBoard, newSoundService);
  ShowFace(*entity.Get());
}

void PieceView::TriggerDissolveAnimation(float duration, Vec2 towards) {
  const DedoduvaEntity* token = entity.Get();
  if (!token || !token->HasResolved()) return;
  shinyRenderer->SetEnabled(false);
  FadeGlow();

  const DestructionType how = token->Resolved().destructionType;
  internalOffset.SetEnabled(how == DestructionType::NeutronShockWave);
  dissolveSequence.Kill();
  dissolveSequence = Sequence();
  switch (how) {
    case DestructionType::Match:
    case DestructionType::Default:
      Burst(duration);
      FadeAway(duration, 0, Ease::InOutExpo);
      break;
    case DestructionType::Hide:
      Owner().SetActive(false);
      break;
    case DestructionType::BlasterMatch:
      dissolveSequence.Append(ScaleTo(spriteContainer, 0, duration).Ease(Ease::InExpo))
          .Join(MoveLocalTo(this, towards, duration).Ease(blasterSuctionCurve));
      FadeAway(duration, 0, Ease::InExpo);
      break;
    case DestructionType::ColorBlaster:
      glowAnimator->Owner().SetActive(true);
      [[fallthrough]];
    case DestructionType::LineBlasterH:
    case DestructionType::LineBlasterV:
      HitByLine(duration);
      FadeAway(duration);
      break;
    case DestructionType::SmartBlasterTakeOff:
      smartBlasterTakeOffHit->Owner().SetLocalAngles({0, 0, 90});
      [[fallthrough]];
    case DestructionType::SmallExplosion:
    case DestructionType::Placement:
      SmallExplosion(duration);
      FadeAway(duration);
      break;
    case DestructionType::DestroyedByBomb:
      FadeAway(duration);
      break;
    case DestructionType::ColorBlasterSpawningBlaster:
      dissolveSequence.Append(ScaleTo(spriteContainer, 0, duration).Ease(Ease::InExpo));
      FadeAway(duration, 0, Ease::InExpo);
      break;
    case DestructionType::Jewel:
      SmallExplosion(duration);
      FadeAway(duration / 1.33f, duration / 2.66f);
      break;
    case DestructionType::NeutronShockWave: {
      const Vec2 wave = token->HasNeutronShockWave() ? token->NeutronShockWave().direction : Vec2();
      HitBySmartBlaster(duration / 2, AngleOf(wave));
      FadeAway(duration);
      break;
    }
    case DestructionType::DonutSucker:
      SuckAway(duration, towards);
      break;
    default:
      throw OutOfRange("destructionType");
  }
  if (token->HasMoveToGoal()) ShowGoalEffect(duration / 2);
  dissolveSequence.AppendCall([this] { Owner().SetActive(false); }).On(this);
  Keep(dissolveSequence);
}

void PieceView::PlayGlowAnimation(bool glow) {
  if (!glow) return FadeGlow();
  Keep(Sequence().Append(ScaleTo(this, 0.85f, 0.1f)).Append(ScaleTo(this, 1, 0.08f)).Ease(Ease::InOutSine));
  const DedoduvaEntity* token = entity.Get();
  if (token && token->HasFace()) glowFaceRenderer->SetSprite(glowFaceLib->GetValue(token->Face().color));
  glowFaceRenderer->SetEnabled(true);
  glowFaceRenderer->SetColour({});
  glowSequence.Kill();
  glowSequence =
      ColourTo(glowFaceRenderer, {1, 1, 1, 0.8f}, 0.32f).Ease(Ease::InOutSine).Loops(endless, Loop::YoYo);
  Keep(glowSequence);
}

void PieceView::UpdateLayers(const std::vector<Dedoduva::TokenParameterLayer>& layers, DedoduvaEntity* goal) {
  TokenView::UpdateLayers(layers, goal);
  FadeGlow();
}

void PieceView::UpdateHP(int hp) {
  TokenView::UpdateHP(hp);
  FadeGlow();
}

// The token may be gone already, or have another view by now. This view then stays as it is.
void PieceView::LateUpdate() {
  const DedoduvaEntity* token = entity.Get();
  if (!token || !token->HasBaseView() || token->BaseView().view != this) return;
  ShowFace(*token);
  TokenView::LateUpdate();
}

static void Show(SpriteRenderer& renderer, const Asset<Sprite>& sprite) {
  if (renderer.GetSprite() != sprite) renderer.SetSprite(sprite);
}

void PieceView::ShowGoalEffect(float delay) {
  const DedoduvaEntity& token = *entity.Get();
  const Vec2 offset =
      token.HasSuctionAnimation() ? token.SuctionAnimation().position - Owner().LocalPosition().XY() : Vec2();
  Owner().Get<GoalEffect>()->Show(token, delay, offset, mainSprite->GetSprite());
}

static void SetShown(SpriteRenderer& renderer, bool on) {
  if (renderer.IsEnabled() != on) renderer.SetEnabled(on);
}

void PieceView::ShowFace(const DedoduvaEntity& token) {
  SetShown(*mainSprite, !token.IsObfuscated());
  if (token.HasFace()) {
    const FaceColor color = token.Face().color;
    Show(*mainSprite, faceColorLib->GetValue(color));
    SetShown(*shinyRenderer, color == FaceColor::Turns && !frozen && !token.HasDissolveAnimation());
  } else if (token.HasNoColorFace()) {
    if (const auto jewel = token.NoColorFace().face.As<JewelFace>())
      Show(*mainSprite, jewelFaceLib->GetValue(*jewel));
    else if (const auto donut = token.NoColorFace().face.As<DonutFace>())
      Show(*mainSprite, donutFaceLib->GetValue(*donut));
  }
}

void PieceView::FadeGlow() {
  if (!glowFaceRenderer->IsEnabled()) return;
  glowSequence.Kill();
  glowSequence = ColourTo(glowFaceRenderer, clear, 0.3f);
  Keep(glowSequence);
}

// The piece swells, and then vanishes under the burst.
void PieceView::Burst(float duration) {
  Keep(Sequence()
           .Append(ScaleTo(spriteContainer, spriteContainer->LocalScale() * 1.25f, duration / 2)
                       .Ease(Ease::InOutSine))
           .Append(ScaleTo(spriteContainer, 0, duration / 2).Ease(Ease::InExpo)));
  const DedoduvaEntity& token = *entity.Get();
  if (token.HasFace())
    for (SpriteRenderer* sprite : match->Owner().AllBelow<SpriteRenderer>())
      sprite->SetColour(faceTints->GetValue(token.Face().color));
  dissolveSequence.AppendPause(duration / 4).AppendCall([this, duration] {
    PlayFor(match, duration * 3 / 4);
  });
}

void PieceView::HitByLine(float duration) {
  PlayFor(colorBombTokenHit, duration);
  dissolveSequence.AppendPause(duration).AppendCall([this] { colorBombTokenHit->Owner().SetActive(false); });
}

void PieceView::SmallExplosion(float duration) {
  PlayFor(smartBlasterLandingHit, duration);
  dissolveSequence.AppendPause(duration);
}

void PieceView::HitBySmartBlaster(float halfTime, float degrees) {
  smartBlasterTakeOffHit->Owner().SetLocalAngles({0, 0, degrees});
  PlayFor(smartBlasterTakeOffHit, halfTime);
  PlayFor(glowAnimator, halfTime);
  dissolveSequence.AppendPause(halfTime / 2).AppendCall([this, halfTime] {
    internalOffset.SetEnabled(false);
    PlayFor(smartBlasterLandingHit, halfTime);
  });
}

void PieceView::SuckAway(float duration, Vec2 towards) {
  dissolveSequence.Append(MoveLocalTo(this, towards, duration).Ease(Ease::InOutSine))
      .Join(ScaleTo(this, 0, duration).Ease(donutSuctionCurve))
      .Join(ColourTo(mainSprite, clear, duration).Ease(Ease::InSine));
}

void PieceView::FadeAway(float duration, float at, Ease ease) {
  dissolveSequence.Insert(at, ColourTo(mainSprite, clear, duration).Ease(ease));
}

}  // namespace Vexo::Pimlo
