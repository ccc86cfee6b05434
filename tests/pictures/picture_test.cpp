/*
 * Draws real pictures and compares single pixels with expected colours, with a tolerance. The
 * fixture steps a headless app, paints its screen into a draw list, turns that into a bitmap and
 * saves it as a PNG. One test shows a popup over the loading screen, another builds a whole board
 * out of joined tiles and pieces, and the last shrinks a striped texture without any app. The
 * number of batches in the draw list is checked too, since it tells how many separate draws a
 * screen takes.
 */
#include <gtest/gtest.h>

#include "platform/canvas/canvas.h"
#include "platform/device/files.h"
#include "platform/draw/paint.h"
#include "platform/draw/png.h"
#include "platform/headless/headless.h"
#include "platform/sdl/drawing.h"
#include "platform/world/camera.h"
#include "platform/world/renderer.h"
#include "start/game_components.h"

// Graphics drivers keep memory to themselves and are unloaded before leaks are looked for, so theirs can't be
// told from ours.
extern "C" const char* __asan_default_options();
// The address sanitizer looks this function up by its plain name, hence the C linkage.
extern "C" const char* __asan_default_options() { return "detect_leaks=0"; }

namespace Vexo {
namespace {

// Looks at the screen like a player does. Each picture stays beside the program, in pictures/, for people to
// see.
class PictureTest : public testing::Test {
 protected:
  // The step comes first so that objects just made are up to date when they are painted. The file
  // is named after the test alone, so two picture tests with the same name would overwrite each
  // other's picture.
  void Look() {
    app.Step();
    PaintScreen(list);
    picture = DrawPicture(list, 1080, 1920);
    const auto folder = ContentBesideProgram().parent_path() / "pictures";
    std::filesystem::create_directories(folder);
    const testing::TestInfo& test = *testing::UnitTest::GetInstance()->current_test_info();
    WriteFile(folder / (std::string(test.name()) + ".png"), WritePng(picture));
  }
  // Whether the point shows about that colour. It counts from the upper left corner, as in a picture viewer.
  testing::AssertionResult Shows(int x, int y, Colour colour) const {
    const std::uint8_t* seen = picture.At(x, y);
    // Compares in steps of 0 to 255. For the green of cream, 0.953 * 255 is about 243, so values
    // from 230 up pass.
    const auto isNear = [](std::uint8_t a, float b) {
      return std::abs(static_cast<float>(a) - b * 255) < 14;
    };
    if (isNear(seen[0], colour.r) && isNear(seen[1], colour.g) && isNear(seen[2], colour.b))
      return testing::AssertionSuccess();
    return testing::AssertionFailure()
           << "at " << x << ", " << y << ": " << int{seen[0]} << " " << int{seen[1]} << " " << int{seen[2]};
  }

  // The comma operator registers the game's components before the app is constructed.
  Headless app{(Pimlo::RegisterGameComponents(), HeadlessSetup())};
  DrawList list;
  Bitmap picture;
};

constexpr Colour cream{1, 0.953f, 0.855f}, go{0.24f, 0.67f, 0.4f}, red{0.9f, 0.25f, 0.28f};

TEST_F(PictureTest, PopupOverTheLoadingScreen) {
  Copy(*app.content.Get<Template>("screens/loading"));
  Object& popup = Copy(*app.content.Get<Template>("popups/out_of_turns"));
  popup.SetActive(true);
  Look();
  EXPECT_TRUE(Shows(200, 860, cream));
  EXPECT_TRUE(Shows(300, 660, red));
  EXPECT_TRUE(Shows(580, 1300, go));
  const Colour curtain{0.3f, 0.12f, 0.27f};  // behind the dark sheet
  EXPECT_TRUE(Shows(60, 900, curtain));
  EXPECT_LE(list.Batches().size(), 16u);
}

// Where there are squares, boards, oil, and what stands on them; the first row is the upper one.
constexpr std::string_view squares[] = {" xxxxxx ", "xxxxxxxx", "xx xx xx", "xxxxxxxx",
                                        "xxx  xxx", "xxxxxxxx", "xxxxxx  ", " xxx  xx"};
constexpr std::string_view boards[] = {"        ", "  xxx   ", "    x   ", "    xxxx",
                                       "      xx", "        ", "        ", "      xx"};
constexpr std::string_view oil[] = {"        ", "        ", "xx      ", "xxx     ",
                                    " x      ", "        ", " xx     ", "  x     "};
// The blanks match those in squares exactly. A blank on a square would make SpriteOf throw, as
// would a letter missing from its map.
constexpr std::string_view pieces[] = {" mvmpkb ", "pkBvmvpt", "34 mb kp", "243pkcmb",
                                       "b3m  pSm", "pvkckvx5", "l43bmb  ", " k2C  vb"};

std::string SpriteOf(char piece) {
  static const std::map<char, std::string> names{
      {'m', "tokens/mechanical"}, {'v', "tokens/verbal"},    {'p', "tokens/physical"},
      {'k', "tokens/mental"},     {'b', "tokens/clumsy"},    {'c', "tokens/cunning"},
      {'t', "tokens/turns"},      {'l', "tokens/life_ring"}, {'B', "blasters/bomb"},
      {'S', "blasters/smart"},    {'C', "blasters/colour"},  {'x', "obstacles/box_2"},
      {'5', "obstacles/box_4"},   {'2', "obstacles/oil_2"},  {'3', "obstacles/oil_3"},
      {'4', "obstacles/oil_4"}};
  return names.at(piece);
}

class BoardPictureTest : public PictureTest {
 protected:
  // Squares have their centres at 0 to 7, so 3.5 is the middle of the board. The size is half the
  // height of the view: 15 units fill 1920 pixels, which makes 128 pixels for a unit.
  BoardPictureTest() {
    Object& camera = MakeObject("Camera");
    camera.SetLocalPosition({3.5f, 3.5f, -10});
    camera.Add<Camera>().SetSize(7.5f);
  }
  // Rows are listed from the top while y grows upwards, hence 7 - y. Anything outside the board
  // counts as empty, which gives shapes at its rim a closed edge.
  static bool Has(const std::string_view (&rows)[8], int x, int y) {
    return x >= 0 && x < 8 && y >= 0 && y < 8 && rows[7 - y][static_cast<std::size_t>(x)] == 'x';
  }
  void Put(const std::string& sprite, Vec2 place, const char* layer, int order) {
    Object& object = MakeObject(sprite);
    object.SetLocalPosition(place);
    auto& renderer = object.Add<SpriteRenderer>();
    renderer.SetSprite(app.content.Get<Sprite>(sprite));
    renderer.SetLayer(layer);
    renderer.SetOrder(order);
  }
  // Tiles that join to any shape: one for each corner, edge and middle of the squares.
  void PutJoined(const std::string& folder, const std::string_view (&rows)[8], int order) {
    // The index is the sum of the covered neighbours: 1 for lower left, 2 for lower right, 4 for
    // upper left, 8 for upper right. The order of the names must follow that sum.
    static const char* const names[] = {
        "",           "bottom_left",      "bottom_right",     "bottom",     "upper_left", "left",
        "diagonal_1", "bottom_left_full", "upper_right",      "diagonal_2", "right",      "bottom_right_full",
        "upper",      "upper_left_full",  "upper_right_full", "full"};
    for (int i = 0; i < 17; ++i) {
      for (int k = 0; k < 17; ++k) {
        // Tiles lie half a unit apart, 17 in each direction, from -0.5 to 7.5. For an odd i, left
        // and right are the same column and the tile lies in the middle of it: i = 1 gives 0 and
        // 0. For an even i it lies on the border between two: i = 2 gives 0 and 1, and i = 0 gives
        // -1 and 0.
        const int left = (i + 1) / 2 - 1, right = i / 2, low = (k + 1) / 2 - 1, high = k / 2;
        // In squares, i = 2 and k = 0 find only the upper right neighbour, the square at 1, 0. The
        // sum is 8, which picks "upper_right".
        const int covered = Has(rows, left, low) + 2 * Has(rows, right, low) + 4 * Has(rows, left, high) +
                            8 * Has(rows, right, high);
        const Vec2 place{static_cast<float>(i) / 2 - 0.5f, static_cast<float>(k) / 2 - 0.5f};
        // A sum of 0 touches no part of the shape and has no tile.
        if (covered) Put("board/" + folder + "/" + names[covered], place, "Default", order);
      }
    }
  }
};

TEST_F(BoardPictureTest, ABoardIsDrawnInOneGo) {
  // The order numbers stack the layers: rim 0, squares 1, boards 2, oil 3. Pieces have order 0 but
  // a sorting layer of their own.
  PutJoined("rim", squares, 0);
  PutJoined("boards", boards, 2);
  PutJoined("oil", oil, 3);
  for (int y = 0; y < 8; ++y) {
    for (int x = 0; x < 8; ++x) {
      if (!Has(squares, x, y)) continue;
      const Vec2 place{static_cast<float>(x), static_cast<float>(y)};
      Put((x + y) % 2 ? "board/square_b" : "board/square_a", place, "Default", 1);
      Put(SpriteOf(pieces[7 - y][static_cast<std::size_t>(x)]), place, "Dedoduva_Tokens", 0);
    }
  }
  Look();
  // Tiles and pieces from different folders and on two layers must still share a single batch.
  EXPECT_EQ(list.Batches().size(), 1u);
  // The point is 64 pixels left of the middle and 192 above it, which is the centre of square 3,
  // 5, where pieces has an m. The next point is 64 pixels below the middle, between the two empty
  // squares 3, 3 and 4, 3.
  EXPECT_TRUE(Shows(476, 768, {0.97f, 0.72f, 0.2f})) << "the brass pin of a cog wheel";
  EXPECT_TRUE(Shows(540, 1024, {0, 0, 0})) << "a hole in the board";
}

// Every fourth column is white. Shown at a quarter of its size, the texture is an even grey.
TEST(DrawingTest, WhatIsShownSmallLosesNoDetailBetweenThePixels) {
  Bitmap stripes(64, 64);
  // A pixel has four bytes, the fourth being its opacity, which is always full. i / 4 counts
  // pixels, and as a row of 64 divides by four, the white ones line up in columns.
  for (std::size_t i = 0; i < stripes.bytes.size(); i++)
    stripes.bytes[i] = i % 4 == 3 || i / 4 % 4 == 0 ? 255 : 0;
  const Sprite sprite{.texture = std::make_shared<Texture>(stripes), .rect = {0, 0, 64, 64}};
  DrawList list;
  PaintSprite({list, {}, {}}, &sprite, {0, 0, 16, 16});
  const Bitmap picture = DrawPicture(list, 16, 16);
  // Each pixel covers four columns, one of them white, so 255 / 4 gives about 64. Picking single
  // texels would give 0 or 255 instead. Two pixels at either side are left out.
  for (int x = 2; x < 14; x++) EXPECT_NEAR(*picture.At(x, 8), 64, 8) << x;
}

}  // namespace
}  // namespace Vexo
