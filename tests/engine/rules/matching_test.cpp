#include <gtest/gtest.h>

#include "engine/frame/level/obstacle_layers.h"
#include "engine/frame/token_helpers.h"
#include "engine/rules/shape.h"
#include "tests/engine/support/play.h"

namespace Vexo::Dedoduva {
namespace {

// A resting board with a shape of equal pieces on it, which nobody has sent to matching yet.
struct PaintedBoard {
  explicit PaintedBoard(std::string_view pattern) {
    EXPECT_TRUE(play.Rest());
    for (Cell cell : Shape(pattern).GeneratePositions()) play.Token(cell)->Face().color = FaceColor::Turns;
  }

  static LevelConfig Level() {
    LevelConfig level = QuietLevel();
    Put(level, {0, 7}, "B3");  // so that it rests
    return level;
  }
  // What was hit, and what has gone already.
  Shape Hit() const {
    Shape hit;
    for (int x = 0; x < 8; ++x)
      for (int y = 0; y < 8; ++y)
        if (const DedoduvaEntity* token = play.Token({x, y});
            !token || token->HasDamage() || token->HasResolved())
          hit.SetToken({x, y});
    return hit;
  }
  BlasterType BornAt(Cell cell) const {
    const DedoduvaEntity* square = play.Square(cell);
    return square->HasBlasterSpawner() ? square->BlasterSpawner().blaster : BlasterType::None;
  }

  Play play{Level()};
};

TEST(Matching, MakesTheMightiestBlasterWhereAPieceHasMoved) {
  const struct {
    const char* pieces;
    Cell moved;
    BlasterType blaster;
    const char* hit;
  } cases[] = {
      {"------XX", {6, 0}, BlasterType::None, ""},
      {"-----XXX", {6, 0}, BlasterType::None, "-----XXX"},
      {"----XXXX", {6, 0}, BlasterType::LineV, "----XXXX"},
      {"-------X-------X-------X-------X", {7, 2}, BlasterType::LineH, "-------X-------X-------X-------X"},
      {"-----XX------XXX", {6, 1}, BlasterType::Smart, "-----XX------XX-"},
      {"----X-------X-------XXXX", {4, 0}, BlasterType::Bomb, "----X-------X-------XXX-"},
      {"--XXXXXX", {4, 0}, BlasterType::Color, "--XXXXX-"},
      {"XXXXXXXX", {4, 0}, BlasterType::Color, "XXXXXXXX"},  // what the five leave is a match, too
  };
  for (const auto& [pieces, moved, blaster, hit] : cases) {
    PaintedBoard board(pieces);
    board.play.Token(moved)->SetCheck(true);
    board.play.Run(1);
    EXPECT_EQ(board.Hit().ToString(), Shape(hit).ToString()) << pieces;
    EXPECT_EQ(board.BornAt(moved), blaster) << pieces;
  }
}

// It is born where the last piece came to rest. Under ice there is no room for it.
TEST(Matching, ChoosesTheBirthplaceOfABlaster) {
  const struct {
    std::vector<int> iced;  // columns
    int birthplace;
  } cases[] = {{{}, 5}, {{5}, 6}, {{5, 6}, 7}, {{4, 5, 6, 7}, -1}};
  for (const auto& [iced, birthplace] : cases) {
    PaintedBoard board("----XXXX");
    for (int x : iced) {
      AddTokenParameter(board.play.Token({x, 0}), *FindTokenParameterDefinition('I'), 2);
      ApplyLayer(board.play.Token({x, 0}));
    }
    board.play.Token({5, 0})->SetCheck(true);
    board.play.Token({5, 0})->BlasterPositionTimeStamp().ticks = 7;
    board.play.Token({6, 0})->SetCheck(true);
    board.play.Run(1);
    for (int x = 4; x < 8; ++x) EXPECT_EQ(board.BornAt({x, 0}) == BlasterType::LineV, x == birthplace) << x;
    for (int x : iced) EXPECT_EQ(board.play.Token({x, 0})->HitPoints().hp, 1);
  }
}

// Pieces that land shortly after each other are matched together.
TEST(Matching, WaitsForFallingPieces) {
  PaintedBoard board("---XXXXX");
  Play& play = board.play;
  AddCheckAndBuffer(play.Token({3, 0}), play.context);
  play.Run(6);
  AddCheckAndBuffer(play.Token({7, 0}), play.context);
  play.Run(10);
  EXPECT_FALSE(board.Hit().IsSet());
  play.Run(1);
  EXPECT_EQ(board.Hit().ToString(), Shape("---XXXXX").ToString());
  EXPECT_EQ(board.BornAt({7, 0}), BlasterType::Color);
}

// A swap completes a match in the moment in which one more piece lands beside it. Meanwhile numbers of groups
// are given anew.
TEST(Matching, TakesInAPieceThatLandsBesideASwap) {
  PaintedBoard board("---XXXXX");
  Play& play = board.play;
  play.Token({4, 1})->SetCheck(true);
  play.Token({4, 0})->SetCheck(true);
  AddCheckAndBuffer(play.Token({7, 0}), play.context);
  play.Run(11);
  EXPECT_EQ(board.Hit().ToString(), Shape("---XXXXX").ToString());
}

// It joined the group of a neighbour in the tick before its own wait began.
TEST(Matching, NoticesTheEndOfAWaitInAGroup) {
  PaintedBoard board("---XX---");
  DedoduvaEntity* piece = board.play.Token({3, 0});
  piece->ReplaceGroup(CheckResult::ColorGroup, 0);
  AddCheckAndBuffer(piece, board.play.context);
  board.play.Run(12);
  EXPECT_FALSE(piece->NeedsCheck());
  EXPECT_FALSE(piece->HasGroup());
}

// Moving onto an empty square fires no colour blaster, but it is as good as before.
TEST(Matching, FiresAColorBlasterThatWasMovedInVain) {
  LevelConfig level = QuietLevel();
  Put(level, {3, 7}, "B4");
  Put(level, {4, 7}, "-");
  Play play(level);
  ASSERT_TRUE(play.Rest());
  play.Swipe({3, 7}, Direction::E);
  ASSERT_TRUE(play.Rest());
  EXPECT_EQ(play.context.SafeTurns().amount, 10);
  play.Swipe({3, 7}, Direction::S);
  play.Run(14);
  EXPECT_EQ(play.context.ProcessedTurns().amount, 9);
}

}  // namespace
}  // namespace Vexo::Dedoduva
