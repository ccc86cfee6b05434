/*
 * Looks up a material's named values, with a default for a missing key, and makes copies that can
 * change without touching the shared original.
 */
#include "platform/draw/material.h"

namespace Vexo {

void Material::Fields(FieldVisitor& f) { f.Each(NAMED(name, look, numbers, colours)); }

float Material::Number(const std::string& key) const {
  const float* number = numbers.Find(key);
  return number ? *number : 0;
}

Colour Material::ColourOf(const std::string& key) const {
  const Colour* colour = colours.Find(key);
  return colour ? *colour : Colour();
}

// A null material gives a default one, so the result is never null.
std::shared_ptr<Material> CopyOf(const Asset<Material>& material) {
  return material ? std::make_shared<Material>(*material) : std::make_shared<Material>();
}

}  // namespace Vexo
