#pragma once

#include <string>

#include "platform/base/enumeration.h"
#include "platform/base/vector.h"
#include "platform/content/asset.h"

namespace Vexo::Platform {

// Plain takes the colour "_Color" as a tint, and so does Additive, which only makes brighter, like light.
// With "_Twinkles" either fades out and in again so many times a minute.
// Iris is a sheet of paper with a round hole: "_Reveal" is 1 when the hole leaves everything open and 0 when
// it is closed. Vignette blends to "_VignetteColor" towards the corners.
ENUMERATION(Look, ByName, Plain, Additive, Iris, Vignette);

// How something is drawn, with values that may move. Materials are shared and told apart by identity: who
// wants to change one for himself makes a copy.
struct Material {
  std::string name;
  Look look = Look::Plain;
  OrderedMap<std::string, float> numbers;
  OrderedMap<std::string, Colour> colours;

  void Fields(FieldVisitor& f);

  // 0 and white where nothing was set.
  float Number(const std::string& key) const;
  Colour ColourOf(const std::string& key) const;
};

// What all materials of a run share: `Run::Current().Get<ShaderGlobals>()`.
struct ShaderGlobals {
  float timer = 0;  // rises from 0 to 1 within a minute, and begins again
};

// A copy for one owner, who keeps the pointer to change its values.
std::shared_ptr<Material> CopyOf(const Asset<Material>& material);

}  // namespace Vexo::Platform
