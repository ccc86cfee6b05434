#pragma once

#include "engine/frame/view/view.h"
#include "platform/motion/animator.h"
#include "puzzle/views/particle_gate.h"

// These views show what fired blasters send over the board. Kites are in kite_view.h.
namespace Vexo::Pimlo {

// Shows the beam from a colour blaster to one of its targets.
class ColorBlasterProjectileView final : public Dedoduva::View {
 public:
  void Fields(FieldVisitor& f) override;
  void Init(Dedoduva::Ecs::EntityHandle<DedoduvaEntity> newEntity, Object* board,
            IDedoduvaSoundService* newSoundService) override;

 private:
  Handle<Animator> animator;
  Handle<SpriteRenderer> beam;
};

// Shows a rocket. A line blaster fires two of them in opposite directions.
class LineBlasterProjectileView final : public Dedoduva::View,
                                        public Dedoduva::IMovableView,
                                        public Dedoduva::IDissolveAnimator,
                                        public Dedoduva::IRocketView {
 public:
  void Fields(FieldVisitor& f) override;
  void Init(Dedoduva::Ecs::EntityHandle<DedoduvaEntity> newEntity, Object* board,
            IDedoduvaSoundService* newSoundService) override;

  void UpdatePosition(Vec2 position) override;
  void TriggerDissolveAnimation(float duration, Vec2 towards) override;
  void Fire() override;

 private:
  void TurnTo(Direction direction);

  Handle<SpriteRenderer> rocket;
  Asset<Sprite> ballSprite, barrelSprite;  // one for each rocket of the pair
  Handle<ParticleSystemGate> particleSystem1, particleSystem2;

  bool isMoving = false;
};

// Shows a bomb's explosion, whose animation plays by itself.
class BombEffectView : public Dedoduva::View, public Dedoduva::IMovableView {
 public:
  void UpdatePosition(Vec2 position) override { Owner().SetLocalPosition(position); }
};

// This needs a class of its own, because the pool tells views apart by their classes.
class DoubleBombEffectView final : public BombEffectView {};

}  // namespace Vexo::Pimlo
