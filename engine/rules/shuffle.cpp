#include <algorithm>
#include <array>
#include <optional>

#include "engine/frame/attempt.h"
#include "engine/frame/constants.h"
#include "engine/frame/grid_helpers.h"
#include "engine/frame/kinds.h"
#include "engine/frame/lists.h"
#include "engine/frame/sound_keys.h"
#include "engine/frame/systems.h"
#include "engine/frame/token_helpers.h"
#include "engine/rules/match_shapes.h"
#include "engine/rules/rules.h"

// A board without a move is shuffled: its loose pieces change places so that there is a move, and no match
// yet. Before the level begins they change their colours instead, which nobody sees.
namespace Vexo::Dedoduva {

// A value for each colour, by its number.
template <class T>
using ByColor = std::array<T, faceColors.size()>;

struct ShuffledShapes {
  ByColor<Shape> shapes;   // where the pieces of each colour go
  ByColor<Tokens> pieces;  // of which the last goes first
};

namespace {

using Layout = std::shared_ptr<const ShuffledShapes>;
constexpr int colorCount = static_cast<int>(faceColors.size());
constexpr std::size_t minMatchSize = 3;

struct Pieces {
  ByColor<Tokens> loose;  // may change places
  Shape looseCells;
  ByColor<Shape> cells;  // of all that can be matched, loose or not
};

// Looks for a new order of the pieces. Dealing them out at random until there is a move and no match could
// take for ever on a small board, so the move is laid first and the rest is filled in around it:
//
//     . . a      The pattern is three pieces of one colour that one swap makes a line. It may lie on loose
//     a a .      cells, and on fixed pieces that have its colour already, provided that the swap is possible.
//
// Each other loose cell then gets the colour of which most pieces are left, unless that completes a match.
// Using up the frequent colours early keeps them from being all that is left for the last cells. When a cell
// takes no colour, the search goes on with the next place, colour or pattern. The result says only which
// cells get which colour; which of the equal pieces flies where doesn't matter.
class LayoutSearch {
 public:
  // One of the colours gets a pattern that is a move away from a match, and the other pieces are filled in.
  std::optional<ByColor<Shape>> TrySolveGrid(const Pieces& pieces, const std::vector<int>& colors,
                                             const DedoduvaContext& context) {
    SeededRandom& random = *context.Random().instance;
    Shape matchable;
    for (Shape cells : pieces.cells) matchable = matchable | cells;

    std::optional<ByColor<Shape>> layout;
    for (auto* patterns : {&lines, &squares}) {
      Shuffle(*patterns, random);
      for (const PotentialMatchShapeData& pattern : *patterns)
        for (int color : colors) {
          const Shape possible = pieces.cells[color] | (pieces.looseCells & matchable);
          const Shape fixed = pieces.cells[color] & ~pieces.looseCells;
          const auto tryCorner = [&](Cell corner) {
            const Shape placed = pattern.shape.MovedTo(corner);
            if (HasMatch(placed | fixed) || !IsInputPossible(pattern, corner, context.Grid())) return false;
            layout = ShuffleGrid(pieces, color, placed, random);
            return layout.has_value();
          };
          if (VisitCells(possible.FindPlacements(pattern.shape), tryCorner)) return layout;
        }
    }
    return layout;
  }

 private:
  // Every other cell gets a colour that completes no match there: the one of which most pieces are left, or
  // else the next that will do.
  static std::optional<ByColor<Shape>> ShuffleGrid(const Pieces& pieces, int patternColor, Shape pattern,
                                                   SeededRandom& random) {
    ByColor<Shape> layout, filled;
    ByColor<int> left;
    for (int color = 0; color < colorCount; ++color) {
      filled[color] = pieces.cells[color] & ~pieces.looseCells;
      left[color] = static_cast<int>(pieces.loose[color].size());
    }
    layout[patternColor] = pattern & pieces.looseCells;
    filled[patternColor] = filled[patternColor] | pattern;
    left[patternColor] -= layout[patternColor].CountSetBits();
    if (left[patternColor] < 0) return {};

    std::vector<Cell> cells = (pieces.looseCells & ~pattern).GeneratePositions();
    Shuffle(cells, random);
    int lastColor = 0;
    for (Cell cell : cells) {
      const auto fits = [&](int color) {
        Shape shape = filled[color];
        shape.SetToken(cell);
        return left[color] > 0 && !HasMatchOnPosition(shape, cell);
      };
      int color = static_cast<int>(std::max_element(left.begin(), left.end()) - left.begin());
      for (int tries = 0; !fits(color); ++tries) {
        if (tries == colorCount) return {};
        color = lastColor = (lastColor + 1) % colorCount;
      }
      --left[color];
      layout[color].SetToken(cell);
      filled[color].SetToken(cell);
    }
    return layout;
  }

  // Their order changes with every search.
  std::vector<PotentialMatchShapeData> lines = PotentialMatchShapes::defaultMatches;
  std::vector<PotentialMatchShapeData> squares = PotentialMatchShapes::squareMatches;
};

// Shuffles when the board rests without a move, and when the player uses the power-up. The new order is
// announced at once; the pieces take it when the toast has been read.
class StartShuffleSystem : public Ecs::ReactiveSystem<DedoduvaEntity>, public Ecs::IInitializeSystem {
 public:
  explicit StartShuffleSystem(const EngineParts& engine)
      : ReactiveSystem(engine.context,
                       {Removed(DedoduvaMatcher::BusyFlag), Removed(DedoduvaMatcher::SafeTurns),
                        Removed(DedoduvaMatcher::HintOverride), Added(DedoduvaMatcher::ForcedShuffle)}),
        context(engine.context),
        input(engine.contexts.input),
        ui(engine.ui),
        level(*engine.level),
        busyEntities(context.GetGroup(busy)),
        struck(context.GetGroup(AnyOf(DedoduvaMatcher::HammerPowerUp, DedoduvaMatcher::GlovePowerUp,
                                      DedoduvaMatcher::Damage, DedoduvaMatcher::Group))) {}

  void Initialize() override {
    const Core::Grid& grid = context.Grid();
    for (DedoduvaEntity* object : GetSqobs(grid))
      if (object->HasFace() && !object->HasParameters() &&
          object->Location().square->IsValidBoosterPlacementPosition())
        object->SetShuffleable(true);
    if (!HasMatch(grid) && context.HasHint()) return;

    for (int attempt = 0; attempt < mostAttempts; ++attempt) {
      const Layout layout = FindLayout(GatherRandomPieces());
      if (!layout) continue;
      GiveColors(*layout);
      if (!HasMatch(grid)) return;
    }
    // The matches that are left dissolve as soon as the level begins.
    for (DedoduvaEntity* object : GetSqobs(grid))
      if (object->HasFace()) object->SetCheck(true);
  }

 private:
  static constexpr int mostAttempts = 50;

  bool Filter(DedoduvaEntity* holder) override {
    if (context.IsForcedShuffle()) return true;
    // A tutorial's hint tells nothing about the board. A dead holder means that it has just been removed.
    return !context.HasHintOverride() && (context.IsBoardDirty() || !holder->IsAlive()) &&
           !context.BusyFlag().isBusy && CanGoOn();
  }
  void React(const std::vector<DedoduvaEntity*>&) override {
    if (context.IsForcedShuffle()) return UsePowerUp();
    context.SetBoardDirty(false);
    if (context.HasHint()) return;
    const Layout layout = FindLayout(GatherLoosePieces());
    Announce(layout, LocaWorkaround::OutOfMoves, layout ? LocaWorkaround::Shuffling : LocaWorkaround::None);
  }

  bool CanGoOn() const { return !IsLevelOver(context) && context.SafeTurns().amount > 0; }

  // Waits until nothing else is busy, and nothing is about to be. Where no other order is found, nothing
  // happens and nothing is used up.
  void UsePowerUp() {
    if (CanGoOn() && (busyEntities.Count() > 1 || !struck.Empty())) {
      context.ForcedShuffleEntity()->Touch(DedoduvaMatcher::ForcedShuffle);
      return;
    }
    context.SetForcedShuffle(false);
    const Layout layout = CanGoOn() ? FindLayout(GatherLoosePieces()) : nullptr;
    if (layout) Announce(layout, LocaWorkaround::Shuffling, LocaWorkaround::None);
    if (!ui) return;
    if (layout)
      ui->OnPowerUpUsed(PowerUpType::Shuffle);
    else
      ui->OnPowerUpCancelled();
  }

  void Announce(const Layout& layout, LocaWorkaround first, LocaWorkaround second) {
    context.ReplaceToast(first, second);
    context.SetShuffleOutcome(
        {layout, [this](const Layout& announced, bool) { ProcessShuffleResult(announced); }});
    context.ReplaceShuffleOutcomeTimer(DedoduvaConstants::shuffleToastDelay);
  }

  // A power-up that was at work already may have changed the board meanwhile, or be about to.
  void ProcessShuffleResult(Layout layout) {
    if (!layout) {
      const bool isAtRest = busyEntities.Count() == 1;  // the outcome itself
      if (isAtRest) LoseForLackOfSpace();
      return;
    }
    if (!Fits(*layout)) layout = FindLayout(GatherLoosePieces());
    if (layout) MovePieces(*layout);
  }

  // The level is lost for good, so a power-up that was selected must not be spent on it.
  void LoseForLackOfSpace() {
    context.ReplaceSessionOutcome(context.SessionOutcome().outcome | OutcomeType::OutOfSpace);
    if (input.PowerUp().powerUpType == PowerUpType::None) return;
    input.ReplacePowerUp(PowerUpType::None);
    if (ui) ui->OnPowerUpCancelled();
  }

  // Whether all pieces are still there and free to go.
  static bool Fits(const ShuffledShapes& layout) {
    Shape cells;
    for (Shape shape : layout.shapes) cells = cells | shape;
    for (const Tokens& pieces : layout.pieces)
      for (const DedoduvaEntity* piece : pieces)
        if (!IsLoose(piece) || !cells.HasTokenAt(piece->Position().VectorInt())) return false;
    return true;
  }

  static bool IsLoose(const DedoduvaEntity* piece) {
    return piece->IsShuffleable() && IsSquareNotBusy(piece->Location().square);
  }

  Pieces GatherRandomPieces() const {
    Pieces pieces = GatherCells();
    for (DedoduvaEntity* object : GetSqobs(context.Grid())) {
      const auto& config = level.board[object->Position().VectorInt()];
      if (config->kind == SquareObjectKind::RandomPiece) AddLoose(pieces, object);
    }
    return pieces;
  }
  Pieces GatherLoosePieces() const {
    Pieces pieces = GatherCells();
    for (DedoduvaEntity* piece : GetMatchablePieces(context.Grid()))
      if (IsLoose(piece)) AddLoose(pieces, piece);
    return pieces;
  }
  Pieces GatherCells() const {
    Pieces pieces;
    for (const auto& [color, shape] : CreateColorShapes(context.Grid(), {}))
      pieces.cells[static_cast<int>(color)] = shape;
    return pieces;
  }
  static void AddLoose(Pieces& pieces, DedoduvaEntity* piece) {
    pieces.loose[static_cast<int>(piece->Face().color)].push_back(piece);
    pieces.looseCells.SetToken(piece->Position().VectorInt());
  }

  Layout FindLayout(Pieces pieces) {
    std::vector<int> all, enough;
    for (int color = 0; color < colorCount; ++color) {
      all.push_back(color);
      if (pieces.loose[color].size() >= minMatchSize) enough.push_back(color);
    }
    Tokens recolored;
    std::optional<ByColor<Shape>> shapes = search.TrySolveGrid(pieces, all, context);
    if (!shapes && enough.empty())
      if (const std::optional<int> added = TryCreatePotentialMatchColors(pieces, recolored))
        enough.push_back(*added);
    if (!shapes && !enough.empty()) shapes = search.TrySolveGrid(pieces, enough, context);

    context.SetBoardDirty(true);
    if (!shapes) return nullptr;
    for (DedoduvaEntity* piece : recolored)
      ReplaceFaceAndGoalTarget(piece, static_cast<FaceColor>(enough.front()));
    return std::make_shared<ShuffledShapes>(ShuffledShapes{*shapes, std::move(pieces.loose)});
  }

  // No colour has pieces enough for a match, so the most frequent one gets some of others, which no goal asks
  // for. Colours that don't come back from a spawner are not added to.
  std::optional<int> TryCreatePotentialMatchColors(Pieces& pieces, Tokens& recolored) const {
    const std::optional<int> to = FindMostFrequent(pieces, [this](int color) { return IsSpawned(color); });
    if (!to) return {};
    const auto canGive = [&](int color) { return color != to && !IsGoal(color); };
    std::optional<int> from;
    while (pieces.loose[*to].size() < minMatchSize) {
      if (!from || pieces.loose[*from].empty()) from = FindMostFrequent(pieces, canGive);
      if (!from) return {};
      DedoduvaEntity* piece = pieces.loose[*from].back();
      pieces.loose[*from].pop_back();
      pieces.loose[*to].push_back(piece);
      recolored.push_back(piece);
      const Cell cell = piece->Position().VectorInt();
      if (!pieces.cells[*from].HasTokenAt(cell)) continue;
      pieces.cells[*from].ResetToken(cell);
      pieces.cells[*to].SetToken(cell);
    }
    return to;
  }

  template <class Test>
  static std::optional<int> FindMostFrequent(const Pieces& pieces, Test test) {
    std::optional<int> found;
    for (int color = 0; color < colorCount; ++color)
      if (pieces.loose[color].size() > (found ? pieces.loose[*found].size() : 0) && test(color))
        found = color;
    return found;
  }
  bool IsSpawned(int color) const {
    const auto& pools = context.WeightPool().pools;
    return std::any_of(pools.begin(), pools.end(), [&](const std::vector<FaceColor>& pool) {
      return Includes(pool, static_cast<FaceColor>(color));
    });
  }
  bool IsGoal(int color) const {
    const auto& goals = context.AllGoals().goals;
    return std::any_of(goals.begin(), goals.end(), [&](const DedoduvaEntity* goal) {
      return ToColor(goal->GoalDefinition().type) == static_cast<FaceColor>(color);
    });
  }

  void GiveColors(const ShuffledShapes& layout) {
    for (int color = 0; color < colorCount; ++color)
      for (Cell cell : layout.shapes[color].GeneratePositions())
        ReplaceFaceAndGoalTarget(GetSquare(context.Grid(), cell)->Content().sqob,
                                 static_cast<FaceColor>(color));
    AddSound(context, DedoduvaSoundKeys::shuffle);
  }

  void ReplaceFaceAndGoalTarget(DedoduvaEntity* piece, FaceColor color) {
    piece->ReplaceFace(color);
    if (piece->HasParameters())
      piece->ReplaceBaseGoal(ToGoalType(color));
    else
      piece->ReplaceGoalTarget(Without(piece->GoalTarget().type, GoalType::AnyPiece) | ToGoalType(color));
    if (!piece->IsGoalOverridenByParameter()) ApplySmartBlasterPreferredGoals(piece, context, true);
  }

  void MovePieces(const ShuffledShapes& layout) {
    for (int color = 0; color < colorCount; ++color) {
      auto next = layout.pieces[color].rbegin();
      for (Cell cell : layout.shapes[color].GeneratePositions()) GiveTokenPosition(*next++, cell);
    }
    context.ReplaceShuffleTimer(flightTime);
    AddSound(context, DedoduvaSoundKeys::shuffle);
  }

  void GiveTokenPosition(DedoduvaEntity* piece, Cell cell) {
    DedoduvaEntity* square = GetSquare(context.Grid(), cell);
    const float duration = DedoduvaConstants::shuffleAnimationDuration +
                           DedoduvaConstants::shuffleAnimationAdditionalRandomDuration *
                               static_cast<float>(context.Random().instance->NextDouble());
    piece->ReplaceMainTimer(duration);
    piece->ReplaceShuffleAnimation(piece->Location().square->Position().Vector(), square->Position().Vector(),
                                   duration);
    piece->ReplaceShuffle(cell);
    SetLocation(piece, square);  // its old square goes to another piece
  }

  static constexpr float flightTime = 1;

  DedoduvaContext& context;
  InputContext& input;
  IDedoduvaUI* ui;
  const LevelConfig& level;
  const Ecs::Group<DedoduvaEntity>& busyEntities;
  // The tokens that a power-up or a hit will set going. For a few ticks, such a token is not busy yet: a
  // hammer strikes a colour wheel, which is damaged in the next tick, and begins to fire in the one after
  // that.
  const Ecs::Group<DedoduvaEntity>& struck;
  LayoutSearch search;
};

// Ends the flight of all pieces together.
class ShuffleProgressSystem : public Ecs::ReactiveSystem<DedoduvaEntity> {
 public:
  explicit ShuffleProgressSystem(const EngineParts& engine)
      : ReactiveSystem(engine.context, {Added(DedoduvaMatcher::ShuffleTimer)}),
        context(engine.context),
        flying(context.GetGroup(DedoduvaMatcher::Shuffle)) {}

 private:
  bool Filter(DedoduvaEntity* holder) override { return holder->HasShuffleTimer(); }
  void React(const std::vector<DedoduvaEntity*>&) override {
    const float secondsLeft = context.ShuffleTimer().secondsLeft - DedoduvaConstants::secondsPerTick;
    if (secondsLeft > 0) {
      context.ReplaceShuffleTimer(secondsLeft);
      return;
    }
    for (DedoduvaEntity* piece : flying) {
      SetLocation(piece, GetSquare(context.Grid(), piece->Shuffle().targetPosition));
      piece->RemoveShuffle();
    }
    context.RemoveShuffleTimer();
  }

  DedoduvaContext& context;
  const Ecs::Group<DedoduvaEntity>& flying;
};

}  // namespace

const MakeSystem Systems::makeStartShuffleSystem = Make<StartShuffleSystem>;
const MakeSystem Systems::makeShuffleProgressSystem = Make<ShuffleProgressSystem>;

}  // namespace Vexo::Dedoduva
