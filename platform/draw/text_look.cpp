/*
 * Applies a shared look to texts. LayOut passes the look's font, line height and pictures to the
 * general LayOut, and PaintText multiplies in its colour and adds its shadow before calling the
 * general PaintText. Without a font, the first returns an empty layout and the second paints
 * nothing.
 */
#include "platform/draw/text_look.h"

namespace Vexo {

void TextLook::Fields(FieldVisitor& f) {
  f.Each(NAMED(font, colour, shadowColour, shadowDrop, lineHeight, sprites));
}

TextLayout LayOut(const TextLook* look, std::string_view text, float size, float width,
                  TextAlignment alignment) {
  if (!look || !look->font) return {};
  return LayOut({.text = text,
                 .font = &*look->font,
                 .size = size,
                 .width = width,
                 .alignment = alignment,
                 .lineHeight = look->lineHeight,
                 .sprite = [look](std::string_view name) -> std::shared_ptr<const Sprite> {
                   // Null, for a look without pictures or an unknown name, makes the typesetter
                   // skip the tag.
                   const Asset<Sprite>* found =
                       look->sprites ? look->sprites->sprites.Find(std::string(name)) : nullptr;
                   return found ? found->Pointer() : nullptr;
                 }});
}

void PaintText(const Brush& brush, const TextLook& look, const TextLayout& text, Vec2 corner,
               float restingScale) {
  if (!look.font) return;
  Brush own = brush;
  own.colour = brush.colour * look.colour;
  std::optional<TextShadow> shadow;
  // A fully transparent shadow, the default, is not passed on at all.
  if (look.shadowColour.a > 0) shadow = TextShadow{look.shadowColour, look.shadowDrop};
  PaintText(own, *look.font, text, corner, restingScale, shadow);
}

}  // namespace Vexo
