#include "tests/engine/support/board_text.h"

#include <cctype>
#include <sstream>

#include "engine/frame/level/cell_strings.h"
#include "engine/frame/level/obstacle_layers.h"
#include "platform/base/error.h"

namespace Vexo::Dedoduva {

namespace {

std::string ContentText(const DedoduvaEntity& content) {
  const auto text = [](char letter, auto value) { return letter + std::to_string(static_cast<int>(value)); };
  if (content.HasBlaster()) return text('B', content.Blaster().type);
  if (content.HasDonut()) return text('D', content.Donut().face);
  if (content.HasFace()) return std::to_string(static_cast<int>(content.Face().color));
  if (content.HasNoColorFace()) return text('J', content.NoColorFace().face.Value());
  return content.IsWall() ? "W" : "?";
}

std::string CellText(const DedoduvaEntity* square) {
  if (!square) return ".";
  if (!square->HasContent()) return "-";
  const DedoduvaEntity& content = *square->Content().sqob;
  std::string text = ContentText(content);
  if (!content.HasParameters()) return text;
  text += '/';
  for (const TokenParameterLayer& layer : content.Parameters().layers) {
    const bool isTop = &layer == &content.Parameters().layers.back();
    text += layer.definition->symbol + std::to_string(isTop ? content.HitPoints().hp : layer.hp);
  }
  return text;
}

}  // namespace

LevelConfig LevelFromRows(std::string_view rows) {
  LevelConfig level;
  level.turns = 10;
  level.goals = {{GoalType::Verbal, 1}};
  std::istringstream cells{std::string(rows)};
  std::string text;
  for (int i = 0; i < 64; ++i) {
    if (!(cells >> text)) throw Error("a board has 64 cells, not " + std::to_string(i));
    Put(level, {i % 8, 7 - i / 8}, text);
  }
  if (cells >> text) throw Error("a board has 64 cells, and no \"" + text + "\"");
  return level;
}

void Put(LevelConfig& level, Cell cell, std::string_view text) {
  const std::size_t slash = std::min(text.find('/'), text.size());
  std::string content(text.substr(0, slash));
  if (std::isdigit(content[0])) content = "T" + content;
  if (content == "-") content = "X";
  if (content == ".") content = "";
  const std::string layers(text.substr(std::min(slash + 1, text.size())));

  // The readers know whole rows only.
  const std::string others = "|||||||";
  CellLayer<std::optional<SquareObjectConfig>> board(1);
  CellLayer<TokenParameterConfigs> tokenParams(1);
  ReadBoard(content + others, board);
  ReadTokenParams(layers + others, tokenParams);
  level.board[cell] = board[{0, 0}];
  level.tokenParams[cell] = tokenParams[{0, 0}];
}

LevelConfig QuietLevel() {
  return LevelFromRows(R"(
      4 0 1 2 3 4 0 1
      2 3 4 0 1 2 3 4
      0 1 2 3 4 0 1 2
      3 4 0 1 2 3 4 0
      1 2 3 4 0 1 2 3
      4 0 1 2 3 4 0 1
      2 3 4 0 1 2 3 4
      0 1 2 3 4 0 1 2)");
}

LevelConfig LevelWithMove() {
  LevelConfig level = QuietLevel();
  Put(level, {0, 1}, "0");
  Put(level, {2, 1}, "0");
  Put(level, {3, 1}, "4");
  Put(level, {7, 7}, "B3");
  return level;
}

std::string BoardRows(const DedoduvaContext& context) {
  std::string rows;
  for (int y = 7; y >= 0; --y)
    for (int x = 0; x < 8; ++x) rows += CellText(context.Grid().squares[x][y]) + (x < 7 ? ' ' : '\n');
  return rows;
}

}  // namespace Vexo::Dedoduva
