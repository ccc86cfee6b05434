#pragma once

#include <array>
#include <optional>
#include <vector>

#include "engine/entities/vocabulary.h"
#include "platform/record/forward.h"

namespace Vexo::Dedoduva {

// LevelConfig, at the end of this file, is the definition of a level as it is read from JSON. The types
// before it are its parts.

// A value for each square of the board, x growing to the east and y to the north.
template <class T>
class CellLayer {
 public:
  static constexpr int Width = 8;

  explicit CellLayer(int height, const T& value = {})
      : cells(static_cast<std::size_t>(Width * height), value) {}

  int Height() const { return static_cast<int>(cells.size()) / Width; }
  T& operator[](Cell cell) { return cells[static_cast<std::size_t>(cell.y * Width + cell.x)]; }
  const T& operator[](Cell cell) const { return const_cast<CellLayer&>(*this)[cell]; }
  bool operator==(const CellLayer&) const = default;

 private:
  std::vector<T> cells;
};

// The kinds of things that stand on squares, by their letters in level definitions.
enum class SquareObjectKind : char {
  Null = 'X',          // leaves the square empty
  Wall = 'W',          // tokens slide around it
  Piece = 'T',         // of a fixed colour
  GenericPiece = 'G',  // of a slot in the colours, which are shuffled for each attempt
  RandomPiece = 'R',
  Blaster = 'B',
  RandomBlaster = 'Q',
  Jewel = 'J',  // or a can
  Donut = 'D',
  BoardStack = 'S',  // only spawners make it
};

struct SquareObjectConfig {
  SquareObjectKind kind = SquareObjectKind::RandomPiece;
  int value = 0;  // which colour, slot, blaster, jewel or donut

  bool operator==(const SquareObjectConfig&) const = default;
};

// The properties of a square that do not depend on what stands on it.
struct SquareConfig {
  Direction gravity = Direction::S;       // where tokens leave it
  Direction spawner = Direction::None;    // the side from which new tokens come
  int weightsListIndex = 0;               // the pool from which that spawner draws
  bool validPlacementPosition = true;     // boosters may place blasters here
  bool hasBoard = false;                  // covered with boards from the start
  Direction donutGoal = Direction::None;  // the side where donuts leave the board

  bool operator==(const SquareConfig&) const = default;
};

// The hit points of each layer that a token has.
using TokenParameterConfigs = std::array<std::optional<int>, tokenParameterKinds>;

struct StarsConfig {
  int blasterAmount = 0;  // blasters to fire for the blasters star
  int turns = 0;          // turns to have left for the turns star

  void Fields(FieldVisitor& f);
};

struct GoalConfig {
  GoalType type{};
  int amount = 0;

  void Fields(FieldVisitor& f);
};

struct TokenTypeConfig {
  SquareObjectType type = SquareObjectType::TokenSpecific;  // for level editors
  int subType = 0;                                          // slot in the shuffled colours
  int amount = 0;                                           // the weight of the colour

  void Fields(FieldVisitor& f);
};

// How often spawned tokens lie under an obstacle.
struct ParameterWeightConfig {
  char obstacleSymbol = 0;
  int hp = 1;
  float probability = 0;

  void Fields(FieldVisitor& f);
};

struct TokenWeightConfig {
  char symbol = 0;  // the letter of a SquareObjectKind
  int index = 0;    // see SquareObjectConfig::value

  void Fields(FieldVisitor& f);
};

// How often a token other than a piece is spawned.
struct SpecialTokenWeightConfig {
  TokenWeightConfig first, second;
  float probability = 0;
  float balance = 0.5f;  // the share of `second`

  void Fields(FieldVisitor& f);
};

struct DonutWeightConfig {
  DonutFace donutFace = DonutFace::LifeRing;
  int fillUpValue = 0;  // how many the spawners keep on the board

  void Fields(FieldVisitor& f);
};
struct DonutWeightsConfig {
  std::vector<DonutWeightConfig> donutConfigs;

  void Fields(FieldVisitor& f);
};

// A pool from which spawners draw.
struct Weights {
  int refillAmount = 0;  // how many tokens each spawner gives; 0 means endless
  std::vector<TokenTypeConfig> pool;
  ParameterWeightConfig parameterWeight;
  SpecialTokenWeightConfig specialTokenWeight;
  DonutWeightsConfig donutsWeigh;

  void Fields(FieldVisitor& f);
};

// All attempts at a level share one LevelConfig, and the shuffle reads it during play. A new one has 8 × 8
// random pieces.
struct LevelConfig {
  int turns = 0;
  StarsConfig starsConfig;
  std::vector<FaceColor> genericColors;  // change places with each other from attempt to attempt
  std::vector<GoalConfig> goals;
  std::vector<Weights> weights;
  // an empty entry is a hole in the board
  CellLayer<std::optional<SquareObjectConfig>> board{8, SquareObjectConfig()};
  CellLayer<SquareConfig> squares{8};
  CellLayer<TokenParameterConfigs> tokenParams{8};

  void Fields(FieldVisitor& f);
};

}  // namespace Vexo::Dedoduva
