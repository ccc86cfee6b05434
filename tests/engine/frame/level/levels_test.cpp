#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <set>
#include <sstream>

#include "engine/frame/kinds.h"
#include "engine/frame/level/level_check.h"
#include "engine/frame/level/obstacle_layers.h"
#include "platform/record/record.h"

namespace Vexo::Dedoduva {

static LevelConfig ReadLevel(const std::filesystem::path& path) {
  std::ostringstream text;
  text << std::ifstream(path).rdbuf();
  return Platform::ReadJson<LevelConfig>(text.str(), path.stem().string());
}

// How many things on the board count for a goal. Colours and blasters never run out.
static int CountOnBoard(const LevelConfig& level, GoalType goal) {
  int count = 0;
  for (int x = 0; x < 8; x++)
    for (int y = 0; y < 8; y++) {
      const std::optional<SquareObjectConfig> object = level.board[{x, y}];
      if (!object) continue;
      const bool isFirst = object->value == 0;
      if (object->kind == SquareObjectKind::Jewel)
        count += goal == (isFirst ? GoalType::Jewel : GoalType::Can);
      if (object->kind == SquareObjectKind::Donut)
        count += goal == (isFirst ? GoalType::LifeRing : GoalType::Anchor);
      if (goal == GoalType::BoardSpread)
        count += object->kind != SquareObjectKind::Wall && !level.squares[{x, y}].hasBoard;
      else
        for (const TokenParameterDefinition& layer : tokenParameterDefinitions)
          count += goal == layer.goal && level.tokenParams[{x, y}][layer.Index()];
    }
  return count;
}

static bool ComesFromSpawners(const LevelConfig& level, GoalType goal) {
  if (ToColor(goal) != FaceColor::None || ContainsFlag(GoalType::AnyBlaster, goal)) return true;
  for (const Weights& pool : level.weights)
    for (const DonutWeightConfig& donut : pool.donutsWeigh.donutConfigs)
      if (ToGoalType(donut.donutFace) == goal) return true;
  return false;
}

TEST(Levels, CanAllBePlayed) {
  int count = 0;
  for (const auto& file : std::filesystem::directory_iterator("content/levels")) {
    SCOPED_TRACE(file.path().stem());
    const LevelConfig level = ReadLevel(file.path());
    EXPECT_NO_THROW(CheckLevel(level, file.path().stem().string()));
    count++;

    // What the check lets pass, but nobody would want.
    EXPECT_GT(level.turns, 10);
    EXPECT_FALSE(level.goals.empty()) << "it would be won at once";
    for (const GoalConfig& goal : level.goals) {
      EXPECT_GT(goal.amount, 0);
      if (ComesFromSpawners(level, goal.type)) continue;
      EXPECT_GE(CountOnBoard(level, goal.type), goal.amount) << Platform::NameOf(goal.type);
    }
    std::set<FaceColor> colors;
    for (FaceColor color : level.genericColors)
      EXPECT_TRUE(color >= FaceColor::Mechanical && color <= FaceColor::Verbal &&
                  colors.insert(color).second);
    for (int x = 0; x < 8; x++) {
      bool isFed = false;
      for (int y = 0; y < 8; y++) {
        isFed |= level.squares[Cell(x, y)].spawner != Direction::None;
        for (const TokenParameterDefinition& layer : tokenParameterDefinitions)
          EXPECT_LE(level.tokenParams[Cell(x, y)][layer.Index()].value_or(0), layer.maxHp);
      }
      EXPECT_TRUE(isFed || !level.board[Cell(x, 3)]) << "column " << x;
    }
  }
  EXPECT_GE(count, 12);
}

// The tutorials allow nothing else than one move that makes a match, a kite and a colour blaster.
TEST(Levels, FitTheirTutorials) {
  struct Case {
    const char* level;
    std::vector<Cell> matched;
  };
  const Case cases[] = {{"l_0001", {{0, 6}, {1, 7}, {2, 6}}},
                        {"l_0002", {{0, 7}, {1, 6}, {0, 5}, {1, 5}}},
                        {"l_0004", {{2, 7}, {3, 7}, {4, 6}, {5, 7}, {6, 7}}}};
  for (const Case& tutorial : cases) {
    const LevelConfig level = ReadLevel(std::string("content/levels/") + tutorial.level + ".json");
    const std::optional<SquareObjectConfig> piece = level.board[tutorial.matched[0]];
    EXPECT_EQ(piece->kind, SquareObjectKind::Piece);
    for (Cell cell : tutorial.matched) EXPECT_EQ(level.board[cell], piece) << tutorial.level;
  }
}

}  // namespace Vexo::Dedoduva
