#pragma once

#include "engine/frame/view/view.h"
#include "platform/motion/animator.h"
#include "puzzle/views/particle_gate.h"

// What fired blasters send over the board, but for the kites.
namespace Vexo::Pimlo {

// From a colour blaster to one of its targets.
class ColorBlasterProjectileView final : public Dedoduva::View {
 public:
  void Fields(Platform::FieldVisitor& f) override;
  void Init(Dedoduva::Ecs::EntityHandle<DedoduvaEntity> newEntity, Object* board,
            IDedoduvaSoundService* newSoundService) override;

 private:
  Platform::Handle<Animator> animator;
  Platform::Handle<SpriteRenderer> beam;
};

// A line blaster is a pair of them, flying apart.
class LineBlasterProjectileView final : public Dedoduva::View,
                                        public Dedoduva::IMovableView,
                                        public Dedoduva::IDissolveAnimator,
                                        public Dedoduva::IRocketView {
 public:
  void Fields(Platform::FieldVisitor& f) override;
  void Init(Dedoduva::Ecs::EntityHandle<DedoduvaEntity> newEntity, Object* board,
            IDedoduvaSoundService* newSoundService) override;

  void UpdatePosition(Vec2 position) override;
  void TriggerDissolveAnimation(float duration, Vec2 towards) override;
  void Fire() override;

 private:
  void TurnTo(Direction direction);

  Platform::Handle<SpriteRenderer> rocket;
  Platform::Asset<Platform::Sprite> ballSprite, barrelSprite;  // of the one and the other
  Platform::Handle<ParticleSystemGate> particleSystem1, particleSystem2;

  bool isMoving = false;
};

// The explosion plays by itself.
class BombEffectView : public Dedoduva::View, public Dedoduva::IMovableView {
 public:
  void UpdatePosition(Vec2 position) override { Owner().SetLocalPosition(position); }
};

// A class of its own, since idle views are told apart by their classes.
class DoubleBombEffectView final : public BombEffectView {};

}  // namespace Vexo::Pimlo
