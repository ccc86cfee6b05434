#pragma once

#include "platform/scene/template.h"
#include "platform/world/particles.h"
#include "puzzle/views/names.h"

namespace Vexo::Pimlo {

// On the board: the effects of all gates there, each once.
class SharedEffects final : public Platform::Component {
 public:
  Platform::ParticleEffect& Get(const Platform::Asset<Platform::Template>& effect);

 private:
  Platform::OrderedMap<const Platform::Template*, Platform::Handle<Platform::ParticleEffect>> instances;
};

// Lets off a few particles of an effect that it shares with others of its kind: a trail, a fuse, a cloud.
class ParticleSystemGate final : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override;

  // From where the gate is in the next frame.
  void Emit() { isDue = true; }

 private:
  void Enabled() override;
  void Update() override;

  Platform::Asset<Platform::Template> effect;
  int particleCount = 1;
  bool scriptTriggered = false;  // doesn't begin by itself
  float autoEmitTimer = 0;       // seconds between two bursts; below 0 there is one in every frame

  float timer = 0;
  bool isDue = false;
};

}  // namespace Vexo::Pimlo
