#include "puzzle/views/shared_position_manager.h"

namespace Vexo::Pimlo {

void SharedPositionManager::Init(Object& newTransform) {
  transform = &newTransform;
  vectors.Clear();
}

void SharedPositionManager::Apply() const {
  if (!enabled || !transform) return;
  Vec2 sum;
  for (const auto& [key, offset] : vectors) sum += offset;
  if (transform->LocalPosition() != Vec3(sum)) transform->SetLocalPosition(sum);
}

Tween SharedPositionManager::DoMove(std::string_view key, Vec2 destination, float duration, Ease ease) {
  vectors[key];
  return TweenTo([this, key] { return vectors[key]; }, [this, key](Vec2 now) { vectors[key] = now; },
                 destination, duration)
      .Ease(ease)
      .On(transform.Get());
}

}  // namespace Vexo::Pimlo
