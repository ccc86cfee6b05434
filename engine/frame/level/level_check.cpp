#include "engine/frame/level/level_check.h"

#include <fmt/format.h>

#include <set>

#include "engine/frame/level/obstacle_layers.h"
#include "engine/frame/level/square_objects.h"
#include "engine/frame/level/token_paths.h"
#include "platform/base/error.h"

namespace Vexo::Dedoduva {

class LevelCheck {
 public:
  LevelCheck(const LevelConfig& level, std::string_view levelId) : level(level), levelId(levelId) {}

  void Run() {
    place = "Turns";
    if (level.turns > mostCounted) Refuse(fmt::format("{} are too many", level.turns));
    place = "GenericColors";
    for (FaceColor color : level.genericColors) CheckColor(static_cast<int>(color));
    for (const GoalConfig& goal : level.goals) CheckGoal(goal);
    for (std::size_t i = 0; i < level.weights.size(); i++) {
      place = fmt::format("Weights, pool {}", i);
      CheckPool(level.weights[i]);
    }
    CheckHeight("Board", level.board);
    CheckHeight("Squares", level.squares);
    CheckHeight("TokenParams", level.tokenParams);
    for (int y = 0; y < 8; y++)
      for (int x = 0; x < 8; x++) CheckCell({x, y});
    CheckGravity();
  }

 private:
  // No real pool comes near this limit. It keeps a wrong weight from filling the memory.
  static constexpr int maxWeight = 1000;

  [[noreturn]] void Refuse(const std::string& reason) const {
    throw Error(fmt::format("Can't play level {}: {}: {}", levelId, place, reason));
  }

  void CheckColor(int color) const {
    if (color < 0 || color > 6) Refuse(fmt::format("there is no colour {}", color));
  }

  void CheckGoal(const GoalConfig& goal) {
    place = "Goals";
    if (goal.amount < 0 || goal.amount > mostCounted) Refuse(fmt::format("an amount of {}", goal.amount));
    if (goal.amount > 0 && goal.type == GoalType()) Refuse("unknown type");
  }

  void CheckPool(const Weights& weights) {
    for (const TokenTypeConfig& color : weights.pool) {
      if (color.amount <= 0) continue;
      CheckColor(color.subType);
      if (color.amount > maxWeight) Refuse(fmt::format("an amount of {}", color.amount));
    }

    const ParameterWeightConfig& obstacle = weights.parameterWeight;
    if (obstacle.probability > 0) {
      if (!FindTokenParameterDefinition(obstacle.obstacleSymbol))
        Refuse(fmt::format("\"{}\" is no obstacle", obstacle.obstacleSymbol));
      if (obstacle.hp < 1) Refuse(fmt::format("an obstacle with {} hit points", obstacle.hp));
    }

    const SpecialTokenWeightConfig& special = weights.specialTokenWeight;
    if (special.probability > 0) {
      const SquareObjectDefinition* first = FindSquareObjectDefinition(special.first.symbol);
      const SquareObjectDefinition* second = FindSquareObjectDefinition(special.second.symbol);
      if (first && (!second || special.balance < 1)) CheckSpecial(*first, special.first.index);
      if (second && (!first || special.balance > 0)) CheckSpecial(*second, special.second.index);
    }

    std::set<DonutFace> faces;
    for (const DonutWeightConfig& donut : weights.donutsWeigh.donutConfigs) {
      if (donut.donutFace != DonutFace::LifeRing && donut.donutFace != DonutFace::Anchor)
        Refuse(fmt::format("there is no donut {}", NameOf(donut.donutFace)));
      if (!faces.insert(donut.donutFace).second)
        Refuse(fmt::format("{} stands there twice", NameOf(donut.donutFace)));
    }
  }

  void CheckSpecial(const SquareObjectDefinition& definition, int value) {
    if (!definition.canBeSpecial) Refuse(fmt::format("a spawner can't give a {}", definition.name));
    if (!definition.Allows(value)) Refuse(fmt::format("there is no {} {}", definition.name, value));
  }

  template <class T>
  void CheckHeight(std::string_view layer, const CellLayer<T>& cells) {
    place = layer;
    if (cells.Height() < 8) Refuse(fmt::format("only {} rows", cells.Height()));
  }

  void CheckCell(Cell cell) {
    place = fmt::format("Board, cell ({}, {})", cell.x, cell.y);
    if (const std::optional<SquareObjectConfig>& object = level.board[cell]) {
      const SquareObjectDefinition& definition = DefinitionOf(object->kind);
      if (!definition.Allows(object->value))
        Refuse(fmt::format("there is no {} {}", definition.name, object->value));
      if (object->kind == SquareObjectKind::RandomPiece) CheckUsedPool(0);
    }

    place = fmt::format("Squares, cell ({}, {})", cell.x, cell.y);
    const SquareConfig& square = level.squares[cell];
    if (square.gravity < Direction::None || square.gravity > Direction::NW)
      Refuse("gravity without direction");
    if (!IsSide(square.spawner)) Refuse("the spawner is at no side");
    if (!IsSide(square.donutGoal)) Refuse("the exit is at no side");
    if (square.spawner != Direction::None) CheckUsedPool(square.weightsListIndex);

    place = fmt::format("TokenParams, cell ({}, {})", cell.x, cell.y);
    for (const TokenParameterDefinition& definition : tokenParameterDefinitions)
      if (level.tokenParams[cell][definition.Index()].value_or(1) < 1)
        Refuse(fmt::format("{} without hit points", definition.name));
  }

  // Tokens would go round and round as soon as there is a gap among them, and the board would never rest.
  void CheckGravity() {
    const std::optional<Cell> cell = FindCircle(level);
    if (!cell) return;
    place = fmt::format("Squares, cell ({}, {})", cell->x, cell->y);
    Refuse("gravity leads in a circle");
  }

  void CheckUsedPool(int pool) {
    if (pool < 0 || pool >= static_cast<int>(level.weights.size()))
      Refuse(fmt::format("there is no pool {}", pool));
    for (const TokenTypeConfig& color : level.weights[pool].pool)
      if (color.amount > 0) return;
    Refuse(fmt::format("pool {} has no colours", pool));
  }

  static bool IsSide(Direction direction) {
    return direction == Direction::None || direction == Direction::N || direction == Direction::E ||
           direction == Direction::S || direction == Direction::W;
  }

  const LevelConfig& level;
  std::string_view levelId;
  std::string place;  // being checked
};

void CheckLevel(const LevelConfig& level, std::string_view levelId) { LevelCheck(level, levelId).Run(); }

}  // namespace Vexo::Dedoduva
