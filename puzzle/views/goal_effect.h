#pragma once

#include "platform/world/renderer.h"
#include "puzzle/views/names.h"

namespace Vexo::Pimlo {

// On the board: lets what was collected fly to the counters. The flying sprites lie on a canvas over the
// counters and belong to nobody: a flight that has begun arrives and counts, whatever becomes of its token.
class GoalFlights final : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override;

  struct Flight {
    Platform::Asset<Platform::Sprite> sprite;
    Vec3 from;  // in the world
    float delay = 0, duration = 0;
    IDedoduvaUI* ui = nullptr;
    DedoduvaEntity* goal = nullptr;  // to count, or none
    bool toTurns = false;
  };
  void Begin(const Flight& flight);
  // Nothing arrives any more: the attempt is over.
  void Clear();

 private:
  SpriteRenderer& Take();
  void Arrive(SpriteRenderer& flying, const Flight& flight);
  Vec3 OnCanvas(Vec3 world) const;

  static constexpr int basePoolCount = 10;

  Platform::Handle<SpriteRenderer> effectTemplate;  // on the canvas, inactive
  std::vector<Platform::Handle<SpriteRenderer>> pool, flying;
};

// On every token: sends something to the goal for which the token, or a layer over it, was counted.
class GoalEffect final : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override { f("defaultSprite", defaultSprite); }

  // The token has a `MoveToGoal`. It begins `delay` seconds later than that says.
  void Show(const DedoduvaEntity& token, float delay, Vec2 offset = {},
            Platform::Asset<Platform::Sprite> sprite = {}) const;

 private:
  Platform::Asset<Platform::Sprite> defaultSprite;
};

}  // namespace Vexo::Pimlo
