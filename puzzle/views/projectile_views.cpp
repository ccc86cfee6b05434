#include "puzzle/views/projectile_views.h"

#include <algorithm>

#include "platform/motion/moves.h"

namespace Vexo::Pimlo {

void ColorBlasterProjectileView::Fields(FieldVisitor& f) { f.Each(NAMED(animator, beam)); }

void ColorBlasterProjectileView::Init(Dedoduva::Ecs::EntityHandle<DedoduvaEntity> newEntity, Object* board,
                                      IDedoduvaSoundService* newSoundService) {
  View::Init(newEntity, board, newSoundService);
  const DedoduvaEntity& shot = *entity.Get();
  const Vec2 origin = shot.Position().Vector();
  const auto& [destination, distance, target, blaster] = shot.ColorBlasterProjectile();
  const Vec2 way = destination - origin;
  const float duration = shot.HasMainTimer() ? shot.MainTimer().secondsLeft : 0;
  Owner().SetLocalPosition(origin);
  Owner().SetLocalAngles({0, 0, AngleOf(way)});
  animator->SetSpeed(animator->FirstClipLength() / std::max(duration, 0.01f));

  // A beam that is shorter than the way flies along it. A longer one is shrunk to fit.
  const float length = beam->Owner().LocalScale().x * beam->GetSprite()->WorldSize().x;
  if (distance > length) {
    Keep(MoveLocalTo(this, destination - way * (length / distance), duration));
  } else {
    Vec3 scale = Owner().LocalScale();
    scale.x = distance / length;
    Owner().SetLocalScale(scale);
  }
}

void LineBlasterProjectileView::Fields(FieldVisitor& f) {
  f.Each(NAMED(rocket, ballSprite, barrelSprite, particleSystem1, particleSystem2));
}

void LineBlasterProjectileView::Init(Dedoduva::Ecs::EntityHandle<DedoduvaEntity> newEntity, Object* board,
                                     IDedoduvaSoundService* newSoundService) {
  isMoving = false;
  View::Init(newEntity, board, newSoundService);
  const DedoduvaEntity& token = *entity.Get();
  const bool isBarrel = token.HasLineBlasterViewRotation() && token.LineBlasterViewRotation().isInverted;
  rocket->SetSprite(isBarrel ? barrelSprite : ballSprite);
  rocket->SetEnabled(!token.HasRocketChargeTimer());
  Owner().SetLocalScale(1);
  if (token.HasLineBlasterCharge()) {
    TurnTo(token.LineBlasterCharge().direction);
  } else if (token.HasLineBlasterProgress()) {
    TurnTo(token.LineBlaster().direction);
    Fire();
  }
}

void LineBlasterProjectileView::UpdatePosition(Vec2 position) {
  Owner().SetLocalPosition({position, -0.5f});
  if (!isMoving) return;
  particleSystem1->Emit();
  particleSystem2->Emit();
}

// The rocket has left the board, or soon will.
void LineBlasterProjectileView::TriggerDissolveAnimation(float, Vec2) { Keep(ScaleTo(this, 0, 0.25f)); }

void LineBlasterProjectileView::Fire() {
  isMoving = true;
  rocket->SetEnabled(true);
}

void LineBlasterProjectileView::TurnTo(Direction direction) {
  const float degrees = direction == Direction::N   ? 90
                        : direction == Direction::W ? 180
                        : direction == Direction::S ? 270
                                                    : 0;
  Owner().SetLocalAngles({0, 0, degrees});
}

}  // namespace Vexo::Pimlo
