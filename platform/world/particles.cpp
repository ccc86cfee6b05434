#include "platform/world/particles.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "platform/async/run.h"
#include "platform/base/random.h"

namespace Vexo {
namespace {

Vec2 Direction(float degrees) {
  const float angle = degrees * std::numbers::pi_v<float> / 180;
  return {std::cos(angle), std::sin(angle)};
}

}  // namespace

float Spread::Pick() const { return low == high ? low : CosmeticRandom().Range(low, high); }

void ParticleEffect::Fields(FieldVisitor& f) {
  Renderer::Fields(f);
  f.Each(NAMED(sprites, duration, loops, waits, burst, rate, life, speed, direction, turning, size, radius,
               gravity, drag, sizeOverLife, colourOverLife));
}

void ParticleEffect::Play() {
  for (ParticleEffect* effect : Owner().AllBelow<ParticleEffect>()) {
    effect->playing = true;
    effect->time = effect->owed = 0;
    effect->Emit(effect->burst);
  }
}

void ParticleEffect::Stop() { playing = false; }

void ParticleEffect::Emit(int count) {
  const Matrix& world = Owner().World();
  for (int i = 0; i < count && !sprites.empty(); ++i) {
    const Asset<Sprite>& own =
        sprites[static_cast<std::size_t>(CosmeticRandom().Next(static_cast<int>(sprites.size())))];
    particles.push_back({.position = world.Point(Direction(CosmeticRandom().Range(0, 360)) *
                                                 CosmeticRandom().Range(0, radius)),
                         .speed = world.Direction(Direction(direction.Pick()) * speed.Pick()),
                         .angle = turning.low == turning.high ? 0 : CosmeticRandom().Range(0, 360),
                         .turning = turning.Pick(),
                         .size = size.Pick() * world.y.Length(),
                         .life = std::max(life.Pick(), 0.01f),
                         .sprite = (override ? override : own).Pointer()});
  }
}

void ParticleEffect::Enabled() {
  Renderer::Enabled();
  Run::Current().Get<ParticleEffects>().effects.push_back(this);
  if (!waits) Play();
}

void ParticleEffect::Disabled() {
  Renderer::Disabled();
  std::erase(Run::Current().Get<ParticleEffects>().effects, this);
  playing = false;
  particles.clear();
}

void ParticleEffect::Paint(const PaintSpot& spot) const {
  const Matrix& world = Owner().World();
  const float scale = world.y.Length();
  if (scale <= 0) return;
  for (const Particle& particle : particles) {
    if (!particle.sprite) continue;
    const float share = particle.age / particle.life;
    const float grown = sizeOverLife.Keys().empty() ? 1 : sizeOverLife.At(share);
    // On a canvas a pixel of the sprite is a unit; in the world the sprite knows how many make one.
    const float unit = particle.size * grown / scale / (IsOnCanvas() ? 1 : particle.sprite->pixelsPerUnit);
    const Vec2 right = Direction(particle.angle) * unit, up{-right.y, right.x};
    Brush brush = spot.brush;
    brush.plane.origin = spot.brush.plane(world.PointBack(particle.position).XY());
    brush.plane.right = spot.brush.plane.right * right.x + spot.brush.plane.up * right.y;
    brush.plane.up = spot.brush.plane.right * up.x + spot.brush.plane.up * up.y;
    if (!colourOverLife.Keys().empty()) brush.colour = brush.colour * colourOverLife.At(share);
    const Vec2 size = particle.sprite->Size();
    PaintSprite(brush, particle.sprite.get(), {-size.x / 2, -size.y / 2, size.x, size.y});
  }
}

void ParticleEffect::Step(float seconds) {
  const Vec3 pull = Owner().World().Direction(gravity) * seconds;
  const float kept = std::pow(1 - Clamp01(drag), seconds);
  for (Particle& particle : particles) {
    particle.age += seconds;
    particle.speed = particle.speed * kept + pull;
    particle.position += particle.speed * seconds;
    particle.angle += particle.turning * seconds;
  }
  std::erase_if(particles, [](const Particle& particle) { return particle.age >= particle.life; });

  if (!playing) return;
  time += seconds;
  owed += rate * seconds;
  Emit(static_cast<int>(owed));
  owed -= std::floor(owed);
  if (time < duration) return;
  playing = loops;
  time = duration > 0 ? std::fmod(time, duration) : 0;
  if (playing) Emit(burst);
}

ParticleEffects::ParticleEffects(Run& run) {
  run.On(Stage::Animators, [this, &run] {
    for (ParticleEffect* effect : effects) effect->Step(run.Delta());
  });
}

}  // namespace Vexo
