#pragma once

#include <functional>
#include <limits>
#include <optional>

#include "platform/base/enumeration.h"
#include "platform/draw/font.h"
#include "platform/draw/sprite.h"

namespace Vexo {

// LayOut breaks a text into lines and places its letters. It takes a TextRequest and gives a TextLayout.

ENUMERATION(TextAlignment, ByName, Left, Centre, Right);

// A text and its style. Tags in the text can change a part of it: `<size=130%>…</size>`, `<u>…</u>`,
// `<color=#FFCE2E>…</color>`, and `<sprite name="Keys" color=#FFFFFF>` for a small picture in the line.
struct TextRequest {
  std::string_view text;
  const Font* font = nullptr;
  float size = 40;
  float width = std::numeric_limits<float>::infinity();  // lines are broken at this width
  TextAlignment alignment = TextAlignment::Left;
  float lineHeight = 1.25f;  // from baseline to baseline, as a multiple of the size
  // Finds the picture for a sprite tag. The tag is skipped if this returns null.
  std::function<std::shared_ptr<const Sprite>(std::string_view name)> sprite;
};

// A text cut into lines, with the place of everything in it. Lengths are in the unit of the size; places
// count from the upper left corner, up is positive.
struct TextLayout {
  struct Letter {
    std::uint32_t glyph;
    Vec2 pen;
    float size;
    std::optional<Colour> colour;  // set by a colour tag
  };
  struct Picture {
    std::shared_ptr<const Sprite> sprite;
    Rect place;
    std::optional<Colour> colour;
  };
  struct Stroke {
    Rect place;
    std::optional<Colour> colour;
  };

  std::vector<Letter> letters;
  std::vector<Picture> pictures;
  std::vector<Stroke> underlines;
  Vec2 size;  // the width of the longest line, and the height of all lines
  int lineCount = 0;
  bool hasBrokenWord = false;  // a word was longer than a line
};

TextLayout LayOut(const TextRequest& request);
// The text without its tags, as a player reads it.
std::string PlainText(std::string_view text);

}  // namespace Vexo
