#pragma once

#include <string_view>

#include "platform/motion/tween.h"
#include "platform/record/containers.h"
#include "platform/scene/object.h"
#include "puzzle/views/names.h"

namespace Vexo::Pimlo {

// Lets several movements share one object. Each has a named offset, and the object's position is their sum.
class SharedPositionManager {
 public:
  void Init(Object& newTransform);

  void Set(std::string_view key, Vec2 offset) { vectors[key] = offset; }
  void Remove(std::string_view key) { vectors.Erase(key); }
  void Clear() { vectors.Clear(); }
  // While the manager is disabled, the object stays where it is.
  void SetEnabled(bool on) { enabled = on; }
  // Moves the object. Call this once per frame, after all offsets have changed.
  void Apply() const;

  // Moves an offset, which begins at 0 if it is new.
  Tween DoMove(std::string_view key, Vec2 destination, float duration, Ease ease = Ease::Linear);
  // Tweens an offset to the distance that is now left between the object and `target`.
  Tween DoMoveAbs(std::string_view key, Vec2 target, float remainingTime) {
    return DoMove(key, target - transform->LocalPosition().XY(), remainingTime);
  }

 private:
  Handle<Object> transform;
  OrderedMap<std::string_view, Vec2> vectors;
  bool enabled = true;
};

}  // namespace Vexo::Pimlo
