/*
 * Lays out text with one font at size 40 and checks line breaks, alignment, tags and the refusal
 * of broken fonts. The layout tests call the short LayOut, which fills a TextRequest, and read
 * lines, size, letters, pictures and underlines from the result. PlainText and Font are called
 * directly.
 */
#include "platform/draw/text_layout.h"

#include <gmock/gmock.h>

#include "platform/application.h"
#include "platform/base/error.h"
#include "platform/device/files.h"

namespace Vexo {
namespace {

std::shared_ptr<const std::string> ReadBuilt(const std::string& file) {
  return std::make_shared<std::string>(ReadFile(ContentBesideProgram() / file).value());
}

// The font is read once and lives until the program ends, so a request can hold a plain pointer to
// it.
const Font& TextFont() {
  static const Font font(ReadBuilt("fonts/quicksand_bold.ttf"));
  return font;
}

// Without a width, lines break only at a newline. Keys is the one name with a picture; others give
// nullptr.
TextLayout LayOut(std::string_view text, float width = std::numeric_limits<float>::infinity(),
                  TextAlignment alignment = TextAlignment::Left) {
  const auto square = std::make_shared<Sprite>(Sprite{.name = "key", .rect = {0, 0, 64, 64}});
  return LayOut(
      TextRequest{.text = text,
                  .font = &TextFont(),
                  .size = 40,
                  .width = width,
                  .alignment = alignment,
                  .sprite = [square](std::string_view name) { return name == "Keys" ? square : nullptr; }});
}

TEST(TextLayoutTest, BreaksLinesBetweenWordsWithinTheWidth) {
  const TextLayout free = LayOut("Five more turns for the wind-up goose");
  EXPECT_EQ(free.lineCount, 1);
  const TextLayout bound = LayOut("Five more turns for the wind-up goose", 240);
  EXPECT_GT(bound.lineCount, 2);
  EXPECT_LE(bound.size.x, 240);
  EXPECT_FLOAT_EQ(bound.size.y, free.size.y * static_cast<float>(bound.lineCount));
  EXPECT_EQ(LayOut("Five\nmore").lineCount, 2);
  EXPECT_EQ(LayOut("").size, Vec2());
}

TEST(TextLayoutTest, BreaksAWordThatIsLongerThanALine) {
  const TextLayout layout = LayOut("Donaudampfschifffahrtsgesellschaft", 200);
  EXPECT_GE(layout.lineCount, 3);
  EXPECT_LE(layout.size.x, 200);
}

// The font has no x with an umlaut, and draws it with two glyphs.
TEST(TextLayoutTest, ALetterIsNeverBroken) {
  // Each letter is an x with a combining mark. Even at width 0 it stays whole, so two letters give
  // two lines and not four.
  for (const float width : {0.0f, 1.0f, 20.0f}) EXPECT_EQ(LayOut("x\u0308x\u0308", width).lineCount, 2);
  EXPECT_EQ(LayOut("x\u0308x\u0308", 100).lineCount, 1);
}

TEST(TextLayoutTest, CentresShortLinesUnderTheLongest) {
  const TextLayout layout = LayOut("The longest line\nof", 1000, TextAlignment::Centre);
  const auto& letters = layout.letters;
  // The last pen marks where the f begins, not where it ends, so the step from o to f is taken for
  // its width, hence the tolerance of 12. In a centred line the left and right edges add up to the
  // whole width.
  const float right = letters.back().pen.x + (letters.back().pen.x - letters[letters.size() - 2].pen.x);
  EXPECT_NEAR(letters[letters.size() - 2].pen.x + right, layout.size.x, 12);
}

TEST(TextLayoutTest, TagsChangeAPartOfTheText) {
  const TextLayout layout =
      LayOut("<size=200%><sprite name=\"Keys\" color=#FF0000></size>  3 <u>left</u> <sprite name=None>");
  // The name None has no sprite, so its tag leaves no picture.
  ASSERT_EQ(layout.pictures.size(), 1u);
  EXPECT_EQ(layout.pictures[0].colour, (Colour{1, 0, 0}));
  // Size 40, doubled by the tag, times 1.3 is 104.
  EXPECT_FLOAT_EQ(layout.pictures[0].place.height, 40 * 2 * 1.3f);
  ASSERT_EQ(layout.underlines.size(), 1u);
  EXPECT_GT(layout.underlines[0].place.x, layout.pictures[0].place.width);
  EXPECT_FLOAT_EQ(layout.letters.back().size, 40);
}

TEST(TextLayoutTest, WhatOnlyLooksLikeATagIsText) {
  // The b tag and a size that is no number stay as text, but the closing size tag goes even so.
  EXPECT_EQ(PlainText("1 < 2 <b> and <size=big>3</size> > 2"), "1 < 2 <b> and <size=big>3 > 2");
  EXPECT_EQ(PlainText("<u>Stars</u> <"), "Stars <");
}

TEST(FontTest, RefusesWhatIsNoFont) {
  EXPECT_THROW(Font(std::make_shared<std::string>("no font")), Error);
  EXPECT_THROW(Font(std::make_shared<std::string>()), Error);
}

}  // namespace
}  // namespace Vexo
