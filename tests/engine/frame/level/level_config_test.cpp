/*
 * Reads levels from JSON, writes them back and checks what is refused. Cells stand in one string
 * parted by bars, where a letter gives the kind and the digits after it the value; board, squares
 * and token parameters each have such a string. Reading is lenient about things it doesn't know,
 * whereas CheckLevel refuses levels that can't be played. Most tests share one example document
 * and either compare what it reads as or change one piece of its text.
 */
#include "engine/frame/level/level_config.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <functional>

#include "engine/frame/level/level_check.h"
#include "platform/base/error.h"
#include "platform/base/text.h"
#include "platform/record/record.h"

namespace Vexo::Dedoduva {

// Cells run along the rows from y = 0, so cell (x, y) is entry 8 * y + x: J1 is entry 20 and
// stands at (4, 2). An entry with nothing in it is a hole in the board, but a plain cell in the
// other two strings. The refusals below search for pieces of this text, so a change here can break
// them.
static const std::string fairground = R"({
  "Turns": 22,
  "StarsConfig": {"BlasterAmount": 8, "Turns": 5},
  "GenericColors": [0, 1, 2, 3],
  "Goals": [{"Type": "Mechanical", "Amount": 20}, {"Type": "Jewel", "Amount": 1}],
  "Weights": [
    {"Pool": [{"Type": "TokenGeneric", "SubType": 0, "Amount": 1}, {"SubType": 3, "Amount": 2}]},
    {"RefillAmount": 4,
     "Pool": [{"SubType": 1, "Amount": 1}],
     "ParameterWeight": {"ObstacleSymbol": "I", "HP": 1, "Probability": 0.05},
     "SpecialTokenWeight": {"First": {"Symbol": "B", "Index": 3}, "Second": {"Symbol": "Q"},
                            "Probability": 0.02, "Balance": 0.25},
     "DonutsWeigh": {"DonutConfigs": [{"DonutFace": 0, "FillUpValue": 1}]}}],
  "Board": "W|R|R|R|R|R|R||X|R|R|R|R|R|R|R|R|R|R|R|J1|R|R|R|R|T3|R|R|R|R|G2|R|R|R|R|D|R|R|R|R|R|R|B3|R|R|R|R|R|Q|R|R|R|R|R|R|R|R|R|R|R|R|R|R|R",
  "Squares": "|||P1D5|G3|B1|||||||||||||||||||||||||||||||||||||||||||||||||||S1,0|S1,0|S1,0|S1,1|S1,0|S1,0|S1,0|S1,0",
  "TokenParams": "|||||||||I1|||||C1I2||||||B2|||||||||||||||||||||||||||||||||||||||||||"
})";

static LevelConfig Fairground() { return ReadJson<LevelConfig>(fairground); }

TEST(LevelConfig, ReadsAndWritesTheSameBoard) {
  const LevelConfig level = Fairground();
  EXPECT_EQ(level.board[Cell(7, 0)], std::nullopt);
  EXPECT_EQ(level.board[Cell(0, 1)]->kind, SquareObjectKind::Null);
  EXPECT_EQ(level.board[Cell(4, 2)], (SquareObjectConfig{SquareObjectKind::Jewel, 1}));
  EXPECT_EQ(level.board[Cell(3, 4)], (SquareObjectConfig{SquareObjectKind::Donut, 0}));
  EXPECT_EQ(level.squares[Cell(3, 0)],
            (SquareConfig{.validPlacementPosition = false, .donutGoal = Direction::S}));
  // From "S1,1": the first number is the side of the spawner, the second the pool it draws from.
  EXPECT_EQ(level.squares[Cell(3, 7)], (SquareConfig{.spawner = Direction::N, .weightsListIndex = 1}));
  EXPECT_EQ(level.tokenParams[Cell(6, 1)], (TokenParameterConfigs{{{}, {}, 2, {}, 1}}));

  const std::string text = WriteJson(level);
  const LevelConfig again = ReadJson<LevelConfig>(text);
  EXPECT_EQ(again.board, level.board);
  EXPECT_EQ(again.squares, level.squares);
  EXPECT_EQ(again.tokenParams, level.tokenParams);
  // Compared with the first text written and not with the example, because writing brings entries
  // into one order: "C1I2" comes out as "I2C1", as checked below.
  EXPECT_EQ(WriteJson(again), text);
  EXPECT_THAT(text, testing::HasSubstr(R"("Goals":[{"Type":"Mechanical","Amount":20},)"));
  EXPECT_THAT(text, testing::HasSubstr("|I2C1|"));

  LevelConfig planked = level;
  // Writing such a level loses the planks, since an entry with nothing in it reads back as a hole.
  planked.board[Cell(1, 0)] = {SquareObjectKind::BoardStack, 3};
  EXPECT_THAT(WriteJson(planked), testing::HasSubstr(R"("Board":"W||R|)")) << "no letter stands for planks";
}

TEST(LevelConfig, ReadsOldAndForeignDocuments) {
  // Three bars in the text and 60 added make 64 cells. Within a cell, digits before a letter and
  // those after the first one are dropped, so "4T12" is piece 1. Unknown letters are skipped, and
  // of two known ones the last wins, so "T1G3" is the generic piece 3.
  const LevelConfig level = ReadJson<LevelConfig>(
      R"({"turns": 7, "Author": "me", "Goals": [{"Type": "Jewels", "Amount": 0}], "Board": "4T12|Z7|ZT2|T1G3)" +
      std::string(60, '|') + R"("})");
  EXPECT_EQ(level.turns, 7);
  EXPECT_EQ(level.board[Cell(0, 0)], (SquareObjectConfig{SquareObjectKind::Piece, 1}));
  EXPECT_EQ(level.board[Cell(1, 0)], std::nullopt);
  EXPECT_EQ(level.board[Cell(2, 0)], (SquareObjectConfig{SquareObjectKind::Piece, 2}));
  EXPECT_EQ(level.board[Cell(3, 0)], (SquareObjectConfig{SquareObjectKind::GenericPiece, 3}));
  EXPECT_EQ(level.squares, CellLayer<SquareConfig>(8));
  EXPECT_EQ(level.tokenParams, CellLayer<TokenParameterConfigs>(8));
  // The unknown goal passes because its amount is 0; with an amount of 1 it is refused in the last
  // test.
  EXPECT_NO_THROW(CheckLevel(level, "old"));
}

TEST(LevelConfig, ReadsRowsFromTheTop) {
  // As a list, the board starts with the top row, y = 7, and blanks around a cell don't count. The
  // loop adds six more rows, so each document below has to supply the last one, y = 0, itself.
  std::string rows = R"("T1|  |R |R |R |R |R |W ")";
  for (int y = 6; y > 0; y--) rows += R"(, "R|R|R|R|R|R|R|R")";
  const LevelConfig level = ReadJson<LevelConfig>(R"({"Board": [)" + rows + R"(, "J1|R|R|R|R|R|R|"]})");
  EXPECT_EQ(level.board[Cell(0, 7)], (SquareObjectConfig{SquareObjectKind::Piece, 1}));
  EXPECT_EQ(level.board[Cell(1, 7)], std::nullopt);
  EXPECT_EQ(level.board[Cell(0, 0)], (SquareObjectConfig{SquareObjectKind::Jewel, 1}));
  // A cell too few would move all the others.
  EXPECT_THROW(ReadJson<LevelConfig>(R"({"Board": [)" + rows + R"(, "R|R|R|R|R|R|R"]})"), Error);
  // So would a row too many or too few.
  EXPECT_THROW(ReadJson<LevelConfig>(R"({"Board": [)" + rows + R"(, "|||||||", "|||||||"]})"), Error);
  EXPECT_THROW(ReadJson<LevelConfig>(R"({"Board": [)" + rows + "]}"), Error);
}

static std::string With(std::string_view from, std::string_view to) {
  // A piece of text that isn't there would leave the document unchanged, and the case would then
  // test nothing. As each occurrence is replaced, it should also be found just once.
  EXPECT_NE(fairground.find(from), std::string::npos) << from;
  return ReplaceAll(fairground, from, to);
}

TEST(LevelConfig, RefusesWhatCannotBePlayed) {
  struct Case {
    std::string text;
    std::string reason;
  };
  // Each case makes one change to a document that is otherwise good, so its reason can come from
  // nowhere else. For example, "T3" is entry 25 and therefore reported as cell (1, 3). Taking the
  // last eight cells leaves 56, which is 7 rows. G3 followed by G7 sends tokens from (4, 0) to (5,
  // 0) and back again.
  const Case cases[] = {
      {With("\"Board\"", "\"Bord\""), "l_0099: Board: missing"},
      {With("|P1D5|", "|P1D|"), "l_0099: Squares: cell (3, 0): \"D\" holds no numbers"},
      {With("|P1D5|", "|P1D5,,1|"), "Squares: cell (3, 0): \"D5,,1\" holds no numbers"},
      {With("|T3|", "|T|"), "Board: cell (1, 3): \"T\" needs a digit"},
      {With("|I1|", "|I|"), "TokenParams: cell (1, 1): \"I\" needs a digit"},
      {With("|R|R|R|R|R|R|R|R\"", "\""), "l_0099: Board: only 7 rows"},
      {With("|T3|", "|T9|"), "l_0099: Board, cell (1, 3): there is no Token 9"},
      {With("|T3|", "|B5|"), "there is no Blaster 5"},
      {With("|J1|", "|J2|"), "there is no Jewel 2"},
      {With("|G3|", "|G9|"), "Squares, cell (4, 0): gravity without direction"},
      {With("|G3|B1|", "|G3|G7|"), "gravity leads in a circle"},
      {With("|P1D5|", "|P1D4|"), "Squares, cell (3, 0): the exit is at no side"},
      {With("|S1,1|", "|S1,7|"), "Squares, cell (3, 7): there is no pool 7"},
      {With("\"SubType\": 1, \"Amount\": 1", "\"SubType\": 1"),
       "Squares, cell (3, 7): pool 1 has no colours"},
      {With("\"SubType\": 1", "\"SubType\": 7"), "Weights, pool 1: there is no colour 7"},
      {With("[0, 1, 2, 3]", "[0, 9]"), "GenericColors: there is no colour 9"},
      {With("\"ObstacleSymbol\": \"I\"", "\"ObstacleSymbol\": \"Z\""),
       "Weights, pool 1: \"Z\" is no obstacle"},
      {With("\"HP\": 1", "\"HP\": -1"), "an obstacle with -1 hit points"},
      {With("{\"Symbol\": \"Q\"}", "{\"Symbol\": \"W\"}"), "a spawner can't give a Wall"},
      {With("\"Index\": 3", "\"Index\": 6"), "there is no Blaster 6"},
      {With("[{\"DonutFace\": 0,", "[{\"DonutFace\": 0}, {\"DonutFace\": 0,"), "LifeRing stands there twice"},
      {With("\"Jewel\", \"Amount\": 1", "\"Jewels\", \"Amount\": 1"), "Goals: unknown type"},
      {With("\"Jewel\", \"Amount\": 1", "\"Jewel\", \"Amount\": -1"), "Goals: an amount of -1"},
      {With("\"Jewel\", \"Amount\": 1", "\"Jewel\", \"Amount\": 2147483647"),
       "Goals: an amount of 2147483647"},
      {With("|B2|", "|B0|"), "TokenParams, cell (4, 2): Box without hit points"},
  };
  // The unchanged example has to pass, or the cases could be refused for a fault they all share.
  EXPECT_NO_THROW(CheckLevel(Fairground(), "l_0099"));
  for (const Case& wrong : cases) {
    try {
      // Both calls belong in the try block: text that can't be read fails in the first, and a
      // value that makes no sense may get as far as the second.
      CheckLevel(ReadJson<LevelConfig>(wrong.text, "l_0099"), "l_0099");
      ADD_FAILURE() << "not refused: " << wrong.reason;
    } catch (const Error& error) {
      EXPECT_THAT(error.what(), testing::HasSubstr(wrong.reason));
      // Checked for each case, so that a reason without the name of its level is not enough.
      EXPECT_THAT(error.what(), testing::HasSubstr("l_0099"));
    }
  }
}

}  // namespace Vexo::Dedoduva
