#pragma once

#include "platform/base/curve.h"
#include "platform/world/renderer.h"

namespace Vexo {

// A ParticleEffect emits small sprites, such as splinters, sparks or dust.

// A range from which each particle gets a random value.
struct Spread {
  using OnlyNumbers = void;
  float low = 0, high = 0;

  float Pick() const;
};

// The effect works in the world and on a canvas, where its lengths are in units of the canvas. Particles that
// were emitted do not follow the effect when it is moved.
//
// It plays by itself when it becomes active, unless `waits` is set.
class ParticleEffect final : public Renderer {
 public:
  void Fields(FieldVisitor& f) override;

  // Plays this effect and all effects below it from the beginning.
  void Play();
  // Stops emitting. Existing particles fly on.
  void Stop();
  void Emit(int count);

  bool IsPlaying() const { return playing || !particles.empty(); }
  // The length of one round, in seconds.
  float Duration() const { return duration; }
  // Uses this sprite instead of the authored ones. An empty asset restores them.
  void OverrideSprite(Asset<Sprite> sprite) { override = std::move(sprite); }

 private:
  friend class ParticleEffects;

  struct Particle {
    Vec3 position;  // in the world
    Vec3 speed;
    float angle = 0, turning = 0;  // in degrees, and degrees per second
    float size = 1;                // a factor for the sprite's size in the world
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
  int burst = 0;   // particles at the beginning of each round
  float rate = 0;  // particles per second
  Spread life{0.5f, 1};
  Spread speed{1, 2};
  Spread direction{0, 360};  // degrees; 0 leads to the right, 90 up
  Spread turning;
  Spread size{1, 1};
  float radius = 0;  // particles start within this distance of the middle
  Vec2 gravity;
  float drag = 0;      // the share of its speed that a particle loses in a second
  Curve sizeOverLife;  // factors, from the beginning of a particle's life at 0 to its end at 1
  Gradient colourOverLife;

  std::vector<Particle> particles;
  float time = 0, owed = 0;  // the time within the round, and the particles still to emit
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

}  // namespace Vexo
