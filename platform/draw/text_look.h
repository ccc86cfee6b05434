#pragma once

#include "platform/content/asset.h"
#include "platform/draw/paint.h"

namespace Vexo::Platform {

// The small pictures that a text may name in a sprite tag: <sprite name="Keys">.
struct TextSprites {
  OrderedMap<std::string, Asset<Sprite>> sprites;

  void Fields(FieldVisitor& f) { f("sprites", sprites); }
};

// How a text looks, wherever it stands: its typeface, the colour of its face, and a copy below that serves as
// its shadow. Authored in content/looks/text/ and compared by identity.
struct TextLook {
  Asset<Font> font;
  Colour colour;  // the text's own colour multiplies it
  Colour shadowColour{0, 0, 0, 0};
  float shadowDrop = 1 / 14.f;  // as a share of the letters' size
  float lineHeight = 1.25f;     // from baseline to baseline, likewise
  Asset<TextSprites> sprites;

  void Fields(FieldVisitor& f);
};

// Cuts a text into lines. Without a look, or with one that has no font, nothing is left to show.
TextLayout LayOut(const TextLook* look, std::string_view text, float size, float width,
                  TextAlignment alignment);
void PaintText(const Brush& brush, const TextLook& look, const TextLayout& text, Vec2 corner,
               float restingScale);

}  // namespace Vexo::Platform
