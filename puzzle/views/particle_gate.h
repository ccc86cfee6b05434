#pragma once

#include "platform/scene/template.h"
#include "platform/world/particles.h"
#include "puzzle/views/names.h"

namespace Vexo::Pimlo {

// A ParticleSystemGate emits particles from an effect that many views share, such as a trail, a fuse or a
// cloud.

// Sits on the board and holds one instance of each effect that the gates use.
class SharedEffects final : public Component {
 public:
  ParticleEffect& Get(const Asset<Template>& effect);

 private:
  OrderedMap<const Template*, Handle<ParticleEffect>> instances;
};

class ParticleSystemGate final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  // Emits in the next frame, from where the gate is then.
  void Emit() { isDue = true; }

 private:
  void Enabled() override;
  void Update() override;

  Asset<Template> effect;
  int particleCount = 1;
  bool scriptTriggered = false;  // does not begin to emit by itself
  float autoEmitTimer = 0;       // seconds between two bursts; below 0 there is one in every frame

  float timer = 0;
  bool isDue = false;
};

}  // namespace Vexo::Pimlo
