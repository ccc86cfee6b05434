#include "puzzle/views/particle_gate.h"

#include <cmath>

#include "platform/async/run.h"
#include "platform/scene/scenes.h"

namespace Vexo::Pimlo {

ParticleEffect& SharedEffects::Get(const Asset<Template>& effect) {
  Handle<ParticleEffect>& instance = instances[&*effect];
  if (!instance) instance = Copy(*effect, &Owner()).Get<ParticleEffect>();
  return *instance;
}

void ParticleSystemGate::Fields(FieldVisitor& f) {
  f.Each(NAMED(effect, particleCount, scriptTriggered, autoEmitTimer));
}

void ParticleSystemGate::Enabled() {
  timer = 0;
  isDue = !scriptTriggered || std::abs(autoEmitTimer) < 1e-5f;
}

void ParticleSystemGate::Update() {
  if (std::exchange(isDue, false)) {
    if (auto* effects = Owner().FindAbove<SharedEffects>()) {
      ParticleEffect& shared = effects->Get(effect);
      shared.Owner().SetWorldPosition(Owner().WorldPosition());
      shared.Emit(particleCount);
    }
  }
  if (autoEmitTimer > 0) timer += Run::Current().Delta();
  if (timer <= autoEmitTimer) return;
  timer = 0;
  isDue = true;
}

}  // namespace Vexo::Pimlo
