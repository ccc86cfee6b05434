#pragma once

#include "platform/content/asset.h"
#include "platform/draw/paint.h"

namespace Vexo {

// A TextLook is a style that many texts share.

// The small pictures that a text may name in a sprite tag: <sprite name="Keys">.
struct TextSprites {
  OrderedMap<std::string, Asset<Sprite>> sprites;

  void Fields(FieldVisitor& f) { f.Each(NAMED(sprites)); }
};

// Holds a font, the colour of the letters and their drop shadow. Looks are authored in content/looks/text/
// and compared by identity.
struct TextLook {
  Asset<Font> font;
  Colour colour;  // the text's own colour multiplies it
  Colour shadowColour{0, 0, 0, 0};
  float shadowDrop = 1 / 14.f;  // as a fraction of the font size
  float lineHeight = 1.25f;     // from baseline to baseline, as a multiple of the font size
  Asset<TextSprites> sprites;

  void Fields(FieldVisitor& f);
};

// Breaks a text into lines. The layout is empty if the look is null or has no font.
TextLayout LayOut(const TextLook* look, std::string_view text, float size, float width,
                  TextAlignment alignment);
void PaintText(const Brush& brush, const TextLook& look, const TextLayout& text, Vec2 corner,
               float restingScale);

}  // namespace Vexo
