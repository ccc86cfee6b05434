/*
 * Hands the seven fields that make up the look of one level type to a visitor.
 */
#include "ui/helpers/libraries.h"

#include "platform/draw/text_look.h"

namespace Vexo::Pimlo {

void MapLevelTypeVariation::Fields(FieldVisitor& f) {
  f.Each(NAMED(header, headerTextMaterial, background, label, backgroundColor, rayColor,
               backgroundVignetteColor));
}

}  // namespace Vexo::Pimlo
