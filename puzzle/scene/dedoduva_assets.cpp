/*
 * Serves the engine's requests for views from a map of names to templates.
 */
#include "puzzle/scene/dedoduva_assets.h"

#include "platform/base/error.h"

namespace Vexo::Pimlo {

void DedoduvaAssets::Fields(FieldVisitor& f) {
  f.Each(NAMED(templates, boosters, powerUps, parametersParticlesProvider));
}

const Object* DedoduvaAssets::GetAssetTemplate(std::string_view name) {
  const auto* found = templates.Find(std::string(name));
  // A name whose asset is unset fails like an unknown one, so callers needn't check for null.
  if (!found || !*found) throw NotFound("There is no view \"" + std::string(name) + "\"");
  return &(*found)->Root();
}

}  // namespace Vexo::Pimlo
