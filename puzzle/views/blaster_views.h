#pragma once

#include "puzzle/views/particle_gate.h"
#include "puzzle/views/token_view.h"

// BlasterTokenView and its subclasses show blasters while they stand on the board: at rest, frozen under an
// obstacle, charging and dissolving. Their projectiles have views of their own.
namespace Vexo::Pimlo {

class BlasterTokenView : public TokenView, public Dedoduva::IBlasterView {
 public:
  void Fields(FieldVisitor& f) override;
  void Init(Dedoduva::Ecs::EntityHandle<DedoduvaEntity> newEntity, Object* newBoard,
            IDedoduvaSoundService* newSoundService) override;

  void TriggerSpawnAnimation(float duration) override;
  void TriggerDissolveAnimation(float duration, Vec2 towards) override;
  void PlayCharge(CheckResult result) override;

 protected:
  void ShowGoalEffect(float delay) override;
  void SetFreeze(bool isFrozen) override;
  // Rotates the blaster, but not the obstacle layers over it.
  void TurnSprites(float degrees);
  // Adds this kind's own ending to the dissolve, and returns how long that takes.
  virtual float DissolveAnimation(float) { return 0; }

  Handle<Animator> chargeAnimator;
  std::vector<Handle<Animator>> idleAnimators;
  Tween dissolveSequence;

 private:
  void SetLayer(std::string_view layer);
};

// Shows the types of blaster that have no view of their own.
class BlasterView final : public BlasterTokenView {};

class ColorBlasterTokenView final : public BlasterTokenView,
                                    public Dedoduva::IColorBlasterTargetVisualizerView {
 public:
  void Fields(FieldVisitor& f) override;
  void Init(Dedoduva::Ecs::EntityHandle<DedoduvaEntity> newEntity, Object* newBoard,
            IDedoduvaSoundService* newSoundService) override;
  void Dispose() override;

  // Shows the colour that the blaster would shoot at, if there is one.
  void UpdateColorBlasterAppearance(std::optional<FaceColor> color) override;
  void PlayCharge(CheckResult result) override;

 private:
  static constexpr float maxSmallBallSpeed = 10;
  static constexpr float maxSize = 1.2f, minSize = 0.9f, sizeTweenDuration = 0.3f;

  void SetFreeze(bool isFrozen) override;
  float DissolveAnimation(float duration) override;
  Tween Pulse();
  Tween SwellForDouble();
  Tween SpinUp(const Handle<Animator>& animator) const;

  // "Small balls" is the wheel with all colours, and "center ball" is the hub that shows one of them.
  Asset<FaceColorLib> spriteLib;
  // The back under the wheel has its colours, too, for when ice hides the wheel. It loses them while charged.
  Asset<Sprite> back, chargedBack;
  Handle<SpriteRenderer> centerBallSpriteRendererNormal, smallBallsSpriteRendererNormal;
  Handle<SpriteRenderer> centerBallSpriteRendererAnimation, smallBallsSpriteRendererWhite;
  Handle<Animator> smallBallsAnimatorNormal, smallBallsAnimatorWhite;
  Handle<Animator> colorBlasterTokenHit;
  Handle<SpriteRenderer> electricity;
  Handle<Object> poofParticles;

  Tween scaleSequence, fadeSequence;
};

class LineBlasterTokenView final : public BlasterTokenView {
 public:
  void Fields(FieldVisitor& f) override;
  void Init(Dedoduva::Ecs::EntityHandle<DedoduvaEntity> newEntity, Object* newBoard,
            IDedoduvaSoundService* newSoundService) override;
  void PlayCharge(CheckResult result) override;

 private:
  void SetFreeze(bool isFrozen) override;

  Handle<Object> barrel;
  Handle<ParticleSystemGate> fuse;
};

class BombBlasterTokenView final : public BlasterTokenView {
 public:
  void PlayCharge(CheckResult result) override;
};

class SmartBlasterTokenView final : public BlasterTokenView {
 public:
  void Fields(FieldVisitor& f) override;
  void Init(Dedoduva::Ecs::EntityHandle<DedoduvaEntity> newEntity, Object* newBoard,
            IDedoduvaSoundService* newSoundService) override;
  void PlayCharge(CheckResult result) override;

 private:
  Task<> StartPropeller();

  Handle<Animator> propeller;
};

}  // namespace Vexo::Pimlo
