#pragma once

#include "engine/frame/ports.h"
#include "platform/scene/template.h"
#include "puzzle/views/obstacle_views.h"

namespace Vexo::Pimlo {

// The templates of all views, by the names under which the engine asks for them, and the art of boosters and
// power-ups.
class DedoduvaAssets final : public Component, public Dedoduva::IAssetViewProvider {
 public:
  void Fields(FieldVisitor& f) override;

  const Object* GetAssetTemplate(std::string_view name) override;
  Dedoduva::IParticleSystemProvider* ParametersParticlesProvider() override {
    return parametersParticlesProvider.Get();
  }

  Asset<BoosterTypeLibrary> boosters;
  Asset<PowerUpTypeLibrary> powerUps;

 private:
  OrderedMap<std::string, Asset<Template>> templates;
  Handle<SqobParameterParticlesProvider> parametersParticlesProvider;  // inactive, to be copied
};

}  // namespace Vexo::Pimlo
