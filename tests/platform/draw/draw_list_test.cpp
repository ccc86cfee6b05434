/*
 * Paints sprites into a DrawList and reads back the batches, vertices and triangles that come of
 * it, then checks the reading of pictures and atlases. The painting tests hand a Brush on a local
 * list to PaintSprite or PaintSliced. The reading tests work on bytes and JSON in memory and
 * expect broken input to end in an exception.
 */
#include "platform/draw/draw_list.h"

#include <gmock/gmock.h>

#include "platform/draw/paint.h"
#include "platform/draw/png.h"

namespace Vexo {
namespace {

// Makes a new texture on each call, so sprites from two calls never share one.
std::shared_ptr<const Sprite> SpriteOf(const std::string& name, Border border = {}) {
  const auto texture = std::make_shared<Texture>(Bitmap(100, 100));
  return std::make_shared<Sprite>(
      Sprite{.name = name, .texture = texture, .rect = {0, 0, 100, 100}, .border = border});
}

TEST(DrawListTest, JoinsWhatSharesATextureUnlessSomethingLiesBetween) {
  const auto button = SpriteOf("button"), label = SpriteOf("label");
  DrawList list;
  const Brush brush{list, {}, {}};
  PaintSprite(brush, button.get(), {0, 0, 100, 50});
  PaintSprite(brush, label.get(), {10, 10, 80, 30});
  PaintSprite(brush, button.get(), {200, 0, 100, 50});
  PaintSprite(brush, label.get(), {210, 10, 80, 30});
  // The second button starts at x = 200 and the first label ends at 90, so the button can join the
  // first batch without changing what is seen. The second label then joins the first.
  EXPECT_EQ(list.Batches().size(), 2u);

  PaintSprite(brush, button.get(), {50, 20, 20, 20});  // over the first label
  EXPECT_EQ(list.Batches().size(), 3u);
}

TEST(DrawListTest, LeavesOutWhatTheClipHides) {
  const auto card = SpriteOf("card");
  DrawList list;
  list.SetClip(Rect{0, 0, 100, 100});
  PaintSprite({list, {}, {}}, card.get(), {0, 200, 50, 50});
  EXPECT_EQ(list.TriangleCount(), 0u);
  // From y = 90 to 140 the card still reaches into the clip, which ends at 100.
  PaintSprite({list, {}, {}}, card.get(), {0, 90, 50, 50});
  EXPECT_EQ(list.TriangleCount(), 2u);
}

TEST(PaintTest, ASlicedSpriteKeepsItsBorderAndItsProportionsWhereItHasNone) {
  DrawList list;
  PaintSliced({list, {}, {}}, *SpriteOf("panel", {20, 30, 20, 10}), {0, 0, 400, 300});
  const std::vector<Vertex>& panel = list.Batches()[0].vertices;
  // The border keeps its size in a larger place: 400 - 20 = 380 and 300 - 10 = 290.
  EXPECT_EQ(panel[7].position, (Vec2{20, 30}));
  EXPECT_EQ(panel[28].position, (Vec2{380, 290}));

  list.Clear();
  PaintSliced({list, {}, {}}, *SpriteOf("bar", {40, 0, 40, 0}),
              {0, 0, 400, 50});  // half as high as the sprite
  // With no border above or below, the side border follows the height: 50 / 100 halves 40 to 20.
  EXPECT_EQ(list.Batches()[0].vertices[1].position, (Vec2{20, 0}));
}

// Squeezed, it would be drawn from a smaller copy of the texture, and blurred.
TEST(PaintTest, ASlicedSpriteInALowPlaceShowsLessOfItsMiddle) {
  DrawList list;
  PaintSliced({list, {}, {}}, *SpriteOf("button", {20, 30, 20, 10}), {0, 0, 400, 50});
  const std::vector<Vertex>& button = list.Batches()[0].vertices;
  const Vertex &low = button[12], &high = button[18];
  // The borders take 30 + 10 of the 50, which leaves 10 for the middle. That shows 10 / 100 of the
  // texture, not the 60 / 100 that lie between the borders.
  EXPECT_EQ(high.position.y - low.position.y, 10);
  EXPECT_NEAR(low.place.y - high.place.y, 0.1f, 1e-4f);
}

TEST(PngTest, KeepsPixelsAndRefusesBrokenFiles) {
  Bitmap pixels(2, 1);
  pixels.bytes = {255, 0, 0, 255, 0, 64, 0, 128};
  const std::string bytes = WritePng(pixels);
  EXPECT_EQ(ReadPng(bytes).bytes, pixels.bytes);
  EXPECT_ANY_THROW(ReadPng(std::string_view(bytes).substr(0, bytes.size() / 2)));
  EXPECT_ANY_THROW(ReadPngSize("not a picture"));
}

TEST(AtlasTest, NamesTheSpriteThatLiesOutsideOfItsPage) {
  const auto page = [](const std::string&) { return std::make_shared<Texture>(Bitmap(64, 64)); };
  const Atlas atlas =
      ReadAtlas(R"({"pages":["a"],"sprites":{"key":{"page":0,"rect":[0,0,64,32]}}})", "a", page);
  EXPECT_EQ(atlas.sprites.at("key").Size(), (Vec2{64, 32}));
  try {
    // 8 + 64 = 72 reaches past the page, which is 64 wide.
    ReadAtlas(R"({"pages":["a"],"sprites":{"key":{"page":0,"rect":[8,0,64,32]}}})", "album", page);
    FAIL() << "was read";
  } catch (const std::exception& error) {
    EXPECT_THAT(error.what(), testing::AllOf(testing::HasSubstr("album"), testing::HasSubstr("\"key\"")));
  }
}

}  // namespace
}  // namespace Vexo
