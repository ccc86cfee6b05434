#pragma once

#include "puzzle/views/token_view.h"

namespace Vexo::Pimlo {

// Shows every token that is not a blaster: pieces of all colours, jewels, cans, donuts, and the empty place
// under an obstacle. Its dissolve animation depends on how it was destroyed.
class PieceView final : public TokenView, public Dedoduva::IGlowAnimation {
 public:
  void Fields(FieldVisitor& f) override;
  void Init(Dedoduva::Ecs::EntityHandle<DedoduvaEntity> newEntity, Object* newBoard,
            IDedoduvaSoundService* newSoundService) override;

  void TriggerDissolveAnimation(float duration, Vec2 towards) override;
  void PlayGlowAnimation(bool glow) override;
  void UpdateLayers(const std::vector<Dedoduva::TokenParameterLayer>& layers, DedoduvaEntity* goal) override;
  void UpdateHP(int hp) override;

 private:
  void LateUpdate() override;
  void ShowGoalEffect(float delay) override;

  void ShowFace(const DedoduvaEntity& token);
  void FadeGlow();
  // Each of these adds a part to `dissolveSequence`.
  void Burst(float duration);
  void HitByLine(float duration);
  void SmallExplosion(float duration);
  void HitBySmartBlaster(float halfTime, float degrees);
  void SuckAway(float duration, Vec2 towards);
  void FadeAway(float duration, float at = 0, Ease ease = Ease::OutQuad);

  Asset<FaceColorLib> faceColorLib, glowFaceLib;
  Asset<JewelFaceLib> jewelFaceLib;
  Asset<DonutFaceLib> donutFaceLib;
  Asset<FaceTints> faceTints;  // of the match burst
  Handle<Animator> match, colorBombTokenHit, smartBlasterTakeOffHit, smartBlasterLandingHit;
  Handle<SpriteRenderer> glowFaceRenderer;
  Handle<SpriteRenderer> shinyRenderer;          // over pieces that give a turn
  Curve blasterSuctionCurve, donutSuctionCurve;  // map the time to the way, both from 0 to 1

  Tween dissolveSequence, glowSequence;
};

}  // namespace Vexo::Pimlo
