#pragma once

#include <functional>
#include <limits>
#include <optional>

#include "platform/base/enumeration.h"
#include "platform/draw/font.h"
#include "platform/draw/sprite.h"

namespace Vexo::Platform {

ENUMERATION(TextAlignment, ByName, Left, Centre, Right);

// What a text wants to look like. Tags in it may change a part: `<size=130%>…</size>`, `<u>…</u>`,
// `<color=#FFCE2E>…</color>`, and `<sprite name="Keys" color=#FFFFFF>` for a small picture in the line.
struct TextRequest {
  std::string_view text;
  const Font* font = nullptr;
  float size = 40;
  float width = std::numeric_limits<float>::infinity();  // lines are broken there
  TextAlignment alignment = TextAlignment::Left;
  float lineHeight = 1.25f;  // from baseline to baseline, as a share of the size
  // Finds the picture of a sprite tag; none is left out.
  std::function<std::shared_ptr<const Sprite>(std::string_view name)> sprite;
};

// A text cut into lines, with the place of everything in it. Lengths are in the unit of the size; places
// count from the upper left corner, up is positive.
struct TextLayout {
  struct Letter {
    std::uint32_t glyph;
    Vec2 pen;
    float size;
    std::optional<Colour> colour;  // of its own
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
  Vec2 size;  // of what was laid out: the longest line, and all line heights
  int lineCount = 0;
  bool hasBrokenWord = false;  // one was longer than a line
};

TextLayout LayOut(const TextRequest& request);
// The text without its tags, as a player reads it.
std::string PlainText(std::string_view text);

}  // namespace Vexo::Platform
