#include "ui/helpers/libraries.h"

#include "platform/draw/text_look.h"

namespace Vexo::Pimlo {

void MapLevelTypeVariation::Fields(FieldVisitor& f) {
  f("header", header);
  f("headerTextMaterial", headerTextMaterial);
  f("background", background);
  f("label", label);
  f("backgroundColor", backgroundColor);
  f("rayColor", rayColor);
  f("backgroundVignetteColor", backgroundVignetteColor);
}

}  // namespace Vexo::Pimlo
