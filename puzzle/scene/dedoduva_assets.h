#pragma once

#include "engine/frame/ports.h"
#include "platform/scene/template.h"
#include "puzzle/views/obstacle_views.h"

namespace Vexo::Pimlo {

// The templates of all views, by the names under which the engine asks for them, and the art of boosters and
// power-ups.
class DedoduvaAssets final : public Platform::Component, public Dedoduva::IAssetViewProvider {
 public:
  void Fields(Platform::FieldVisitor& f) override;

  const Object* GetAssetTemplate(std::string_view name) override;
  Dedoduva::IParticleSystemProvider* ParametersParticlesProvider() override {
    return parametersParticlesProvider.Get();
  }

  Platform::Asset<BoosterTypeLibrary> boosters;
  Platform::Asset<PowerUpTypeLibrary> powerUps;

 private:
  Platform::OrderedMap<std::string, Platform::Asset<Platform::Template>> templates;
  Platform::Handle<SqobParameterParticlesProvider> parametersParticlesProvider;  // inactive, to be copied
};

}  // namespace Vexo::Pimlo
