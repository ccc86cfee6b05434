#pragma once

#include "platform/base/curve.h"
#include "platform/world/renderer.h"

namespace Vexo::Platform {

// Two ends between which each particle gets a value of its own.
struct Spread {
  using OnlyNumbers = void;
  float low = 0, high = 0;

  float Pick() const;
};

// Small things that fly off: splinters, sparks, dust. In the world, or on a canvas, where its lengths are
// units of the canvas. What has left goes its own way, also when the effect is moved on for the next burst.
//
// It plays by itself when it becomes active, unless `waits` is set.
class ParticleEffect final : public Renderer {
 public:
  void Fields(FieldVisitor& f) override;

  // From its beginning, together with all effects below it.
  void Play();
  // No new particles; those that fly, fly on.
  void Stop();
  void Emit(int count);

  bool IsPlaying() const { return playing || !particles.empty(); }
  // Of one round, in seconds.
  float Duration() const { return duration; }
  // One sprite instead of its own; none gives them back.
  void OverrideSprite(Asset<Sprite> sprite) { override = std::move(sprite); }

 private:
  friend class ParticleEffects;

  struct Particle {
    Vec3 position;  // in the world
    Vec3 speed;
    float angle = 0, turning = 0;  // degrees, and degrees for a second
    float size = 1;                // of the sprite's own, in the world
    float age = 0, life = 1;
    std::shared_ptr<const Sprite> sprite;
  };

  void Enabled() override;
  void Disabled() override;
  void Paint(const PaintSpot& spot) const override;
  void Step(float seconds);

  std::vector<Asset<Sprite>> sprites;
  Asset<Sprite> override;
  float duration = 1;
  bool loops = false, waits = false;
  int burst = 0;   // at the beginning of each round
  float rate = 0;  // for a second
  Spread life{0.5f, 1};
  Spread speed{1, 2};
  Spread direction{0, 360};  // degrees; 0 leads to the right, 90 up
  Spread turning;
  Spread size{1, 1};
  float radius = 0;  // around the middle, where they start
  Vec2 gravity;
  float drag = 0;      // the share of its speed that a particle loses in a second
  Curve sizeOverLife;  // factors, from the beginning of a particle's life at 0 to its end at 1
  Gradient colourOverLife;

  std::vector<Particle> particles;
  float time = 0, owed = 0;  // within the round; particles not yet given out
  bool playing = false;
};

// Moves the particles of a run.
class ParticleEffects {
 public:
  explicit ParticleEffects(Run& run);

 private:
  friend class ParticleEffect;

  std::vector<ParticleEffect*> effects;
};

}  // namespace Vexo::Platform
