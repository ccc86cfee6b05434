#include "platform/draw/text_layout.h"

#include <algorithm>
#include <charconv>

#include "platform/base/text.h"

namespace Vexo {
namespace {

constexpr float pictureHeight = 1.3f;  // of a sprite in the line, as a share of the letters' size

struct Style {
  float size = 1;  // as a share of the whole text's
  bool underlined = false;
  std::optional<Colour> colour;
};

// A stretch of text in one style, or a picture.
struct Part {
  Style style;
  std::string_view text;
  std::string_view sprite;
};

std::optional<Colour> ParseColour(std::string_view text) {
  if (text.size() != 7 || text[0] != '#') return std::nullopt;
  unsigned value = 0;
  const auto [end, error] = std::from_chars(text.data() + 1, text.data() + 7, value, 16);
  if (error != std::errc() || end != text.data() + 7) return std::nullopt;
  return Colour{static_cast<float>(value >> 16) / 255, static_cast<float>(value >> 8 & 255) / 255,
                static_cast<float>(value & 255) / 255};
}

// The value of `key=` within a tag, without its quotation marks.
std::string_view ValueIn(std::string_view tag, std::string_view key) {
  const std::size_t found = tag.find(key);
  if (found == std::string_view::npos) return {};
  std::string_view value = tag.substr(found + key.size());
  if (value.starts_with('"')) return value.substr(1, value.find('"', 1) - 1);
  return value.substr(0, value.find(' '));
}

// Walks through a text with tags. What only looks like a tag is text.
class TagReader {
 public:
  std::vector<Part> Read(std::string_view text) {
    std::size_t from = 0;
    for (std::size_t open = text.find('<'); open != std::string_view::npos; open = text.find('<', open + 1)) {
      const std::size_t close = text.find('>', open);
      if (close == std::string_view::npos) break;
      const std::string_view before = text.substr(from, open - from);
      const Part partBefore{styles.back(), before, {}};
      const auto place = static_cast<std::ptrdiff_t>(parts.size());
      if (!Apply(text.substr(open + 1, close - open - 1))) continue;
      if (!before.empty()) parts.insert(parts.begin() + place, partBefore);
      from = close + 1;
    }
    if (from < text.size()) parts.push_back({styles.back(), text.substr(from), {}});
    return std::move(parts);
  }

 private:
  bool Apply(std::string_view tag) {
    if (tag == "/size" || tag == "/u" || tag == "/color") {
      if (styles.size() > 1) styles.pop_back();
      return true;
    }
    Style style = styles.back();
    if (tag == "u") {
      style.underlined = true;
    } else if (tag.starts_with("size=")) {
      const std::string_view value = tag.substr(5);
      float percent = 0;
      const auto [end, error] = std::from_chars(value.data(), value.data() + value.size(), percent);
      if (error != std::errc() || std::string_view(end, 1) != "%" || percent <= 0) return false;
      style.size *= percent / 100;
    } else if (tag.starts_with("color=")) {
      style.colour = ParseColour(ValueIn(tag, "color="));
      if (!style.colour) return false;
    } else if (tag.starts_with("sprite ")) {
      if (const auto colour = ParseColour(ValueIn(tag, "color="))) style.colour = colour;
      parts.push_back({style, {}, ValueIn(tag, "name=")});
      return true;
    } else {
      return false;
    }
    styles.push_back(style);
    return true;
  }

  std::vector<Part> parts;
  std::vector<Style> styles{Style()};
};

// Fills line after line. A word is held back until it is whole, because only then is it known which line it
// is on.
class Typesetter {
 public:
  explicit Typesetter(const TextRequest& request) : request(request) {}

  TextLayout Set() {
    for (const Part& part : TagReader().Read(request.text)) {
      if (!part.sprite.empty())
        AddPicture(part);
      else
        AddText(part);
    }
    EndWord();
    EndLine();
    layout.size.y = -top;
    Align();
    return std::move(layout);
  }

 private:
  // Letters, pictures and underlines that belong to one line or word, with their places counted from its
  // start.
  struct Content {
    std::vector<TextLayout::Letter> letters;
    std::vector<TextLayout::Picture> pictures;
    std::vector<TextLayout::Stroke> underlines;
    float width = 0;
    float size = 0;  // of the largest letters

    void Append(Content&& other) {
      for (auto& letter : other.letters) (letter.pen.x += width, letters.push_back(letter));
      for (auto& picture : other.pictures) (picture.place.x += width, pictures.push_back(std::move(picture)));
      for (auto& stroke : other.underlines) (stroke.place.x += width, underlines.push_back(stroke));
      width += other.width;
      size = std::max(size, other.size);
      other = {};
    }
  };

  void AddText(const Part& part) {
    std::size_t from = 0;
    while (from < part.text.size()) {
      const std::size_t stop = part.text.find_first_of(" \n-", from);
      const bool atEnd = stop == std::string_view::npos;
      // A hyphen stays with the word that it ends.
      const std::size_t end = atEnd ? part.text.size() : stop + (part.text[stop] == '-' ? 1 : 0);
      if (end > from) AddLetters(word, part, part.text.substr(from, end - from));
      if (atEnd) return;
      EndWord();
      if (part.text[stop] == ' ') AddLetters(blanks, part, " ");
      if (part.text[stop] == '\n') EndLine();
      from = stop + 1;
    }
  }

  void AddLetters(Content& content, const Part& part, std::string_view text) {
    const float size = request.size * part.style.size;
    const float start = content.width;
    std::size_t letter = std::string_view::npos;  // the letter that was begun last; some have several glyphs
    for (const Glyph& glyph : request.font->Shape(text)) {
      const float advance = glyph.advance * size;
      const bool beginsLetter = letter != glyph.at;
      letter = glyph.at;
      // A word that is longer than a line is broken where it must be.
      if (&content == &word && beginsLetter && word.width > 0 && word.width + advance > request.width) {
        Underline(content, part, start, size);
        layout.hasBrokenWord = true;
        EndWord();
        EndLine();
        return AddLetters(content, part, text.substr(glyph.at));
      }
      content.letters.push_back(
          {glyph.number, Vec2{content.width, 0} + glyph.offset * size, size, part.style.colour});
      content.width += advance;
    }
    content.size = std::max(content.size, size);
    Underline(content, part, start, size);
  }

  void Underline(Content& content, const Part& part, float start, float size) {
    if (!part.style.underlined || content.width <= start) return;
    const Font::Measures& font = request.font->Size();
    content.underlines.push_back({{start, (font.underline - font.underlineWidth / 2) * size,
                                   content.width - start, font.underlineWidth * size},
                                  part.style.colour});
  }

  void AddPicture(const Part& part) {
    const std::shared_ptr<const Sprite> sprite = request.sprite ? request.sprite(part.sprite) : nullptr;
    if (!sprite || sprite->Size().y <= 0) return;
    const float size = request.size * part.style.size;
    const float height = pictureHeight * size;
    const float width = height * sprite->Size().x / sprite->Size().y;
    const float middle = request.font->Size().capHeight * size / 2;
    word.pictures.push_back({sprite, {word.width, middle - height / 2, width, height}, part.style.colour});
    word.width += width;
    word.size = std::max(word.size, size);
  }

  void EndWord() {
    if (word.width == 0) return;
    if (line.width > 0 && line.width + blanks.width + word.width > request.width) EndLine();
    line.Append(std::move(blanks));
    line.Append(std::move(word));
  }

  // Blanks at the end of a line take no room.
  void EndLine() {
    blanks = {};
    const float size = line.size > 0 ? line.size : request.size;
    const float height = request.lineHeight * size;
    // Letters stand so that capitals have the same room above and below.
    const float baseline = top - (height + request.font->Size().capHeight * size) / 2;
    lines.push_back({layout.letters.size(), layout.pictures.size(), layout.underlines.size(), line.width});
    for (auto& letter : line.letters) (letter.pen.y += baseline, layout.letters.push_back(letter));
    for (auto& picture : line.pictures) {
      picture.place.y += baseline;
      layout.pictures.push_back(std::move(picture));
    }
    for (auto& stroke : line.underlines) (stroke.place.y += baseline, layout.underlines.push_back(stroke));
    layout.size.x = std::max(layout.size.x, line.width);
    layout.lineCount++;
    top -= height;
    line = {};
  }

  // Moves each line within the longest one.
  void Align() {
    if (request.alignment == TextAlignment::Left) return;
    const float share = request.alignment == TextAlignment::Centre ? 0.5f : 1;
    for (std::size_t i = 0; i < lines.size(); ++i) {
      const float shift = (layout.size.x - lines[i].width) * share;
      const Line end = i + 1 < lines.size()
                           ? lines[i + 1]
                           : Line{layout.letters.size(), layout.pictures.size(), layout.underlines.size(), 0};
      for (std::size_t k = lines[i].letters; k < end.letters; ++k) layout.letters[k].pen.x += shift;
      for (std::size_t k = lines[i].pictures; k < end.pictures; ++k) layout.pictures[k].place.x += shift;
      for (std::size_t k = lines[i].underlines; k < end.underlines; ++k)
        layout.underlines[k].place.x += shift;
    }
  }

  // Where a line's content begins in the layout.
  struct Line {
    std::size_t letters, pictures, underlines;
    float width;
  };

  const TextRequest& request;
  TextLayout layout;
  std::vector<Line> lines;
  Content word, blanks, line;  // blanks lie between the line and the word
  float top = 0;
};

}  // namespace

TextLayout LayOut(const TextRequest& request) {
  return request.text.empty() ? TextLayout() : Typesetter(request).Set();
}

std::string PlainText(std::string_view text) {
  std::string plain;
  for (const Part& part : TagReader().Read(text)) plain += part.text;
  return plain;
}

}  // namespace Vexo
