#pragma once

#include <string>

#include "platform/base/enumeration.h"
#include "platform/base/vector.h"
#include "platform/content/asset.h"

namespace Vexo {

// A Material says how a graphic is drawn. It has a Look, and named values that can be animated.

// Plain tints the graphic with the colour "_Color". Additive does too, but only brightens, like light. With
// "_Twinkles", either one fades out and in that many times a minute. Iris is a sheet of paper with a round
// hole, which is fully open when "_Reveal" is 1 and closed when it is 0. Vignette blends to "_VignetteColor"
// towards the corners.
ENUMERATION(Look, ByName, Plain, Additive, Iris, Vignette);

// Materials are shared and compared by identity. To change one for a single graphic, make a copy with CopyOf.
struct Material {
  std::string name;
  Look look = Look::Plain;
  OrderedMap<std::string, float> numbers;
  OrderedMap<std::string, Colour> colours;

  void Fields(FieldVisitor& f);

  // These return 0 and white for a key that was not set.
  float Number(const std::string& key) const;
  Colour ColourOf(const std::string& key) const;
};

// What all materials of a run share: `Run::Current().Get<ShaderGlobals>()`.
struct ShaderGlobals {
  float timer = 0;  // rises from 0 to 1 within a minute, and begins again
};

// Makes a private copy. Its owner keeps the pointer in order to change the values.
std::shared_ptr<Material> CopyOf(const Asset<Material>& material);

}  // namespace Vexo
