/*
 * Finds the part of the grid that a level uses, hands it to the BoardScaler, and converts squares
 * of the board into places and widths on the screen. The conversions go through the board's and
 * the camera's present transforms, so their results are outdated once the board is scaled anew.
 */
#include "puzzle/scene/dedoduva_scene_root.h"

#include <algorithm>

#include "engine/entities/contexts.h"
#include "engine/frame/constants.h"
#include "engine/frame/grid_helpers.h"
#include "platform/canvas/canvas.h"
#include "puzzle/scene/board_animations_view.h"
#include "puzzle/views/goal_effect.h"

namespace Vexo::Pimlo {

// An exit below the lowest row hangs out of the board's part of the screen, and does not count.
static std::vector<Cell> ShownCells(const Dedoduva::Core::Grid& grid) {
  std::vector<Cell> cells;
  for (const auto& column : grid.squares)
    for (const DedoduvaEntity* square : column) {
      if (!square || square->IsWall()) continue;
      cells.push_back(square->Position().VectorInt());
      if (!square->HasDonutGoalSquare()) continue;
      const Cell exit = square->DonutGoalSquare().donutGoal->Position().VectorInt();
      if (Dedoduva::InBound(exit)) cells.push_back(exit);
    }
  return cells;
}

Rect GetBoardRect(const Dedoduva::Core::Grid& grid) {
  const std::vector<Cell> cells = ShownCells(grid);
  // The minimum and maximum of an empty range are undefined, so a grid without shown squares gets
  // the reference rectangle.
  if (cells.empty()) return Dedoduva::DedoduvaConstants::referenceBoardRect;
  const auto [left, right] = std::ranges::minmax(cells, {}, &Cell::x);
  const auto [low, high] = std::ranges::minmax(cells, {}, &Cell::y);
  // The sides are distances between middles, not counts of squares: columns 1 to 6 give a width of
  // 5 and a centre at 3.5.
  return {static_cast<float>(left.x), static_cast<float>(low.y), static_cast<float>(right.x - left.x),
          static_cast<float>(high.y - low.y)};
}

void InitCamera(const DedoduvaSceneRoot& root, const Dedoduva::Core::Grid& grid,
                std::function<Rect()> viewPortRectGetter) {
  root.boardScaler->SetBoardRect(GetBoardRect(grid));
  root.boardScaler->SetViewPortRect(std::move(viewPortRectGetter));
}

void DedoduvaSceneRoot::Fields(FieldVisitor& f) {
  f.Each(NAMED(board, input, camera, boardScaler, assets, boardAnimationsView, flights, flightsCanvas));
}

Vec2 DedoduvaSceneRoot::GetScreenPosition(Vec2 boardPosition) const {
  return camera->WorldToScreen(board->ToWorld(boardPosition)).XY();
}

Vec2 DedoduvaSceneRoot::GetSquareScreenPosition(Cell square) const {
  return GetScreenPosition({static_cast<float>(square.x), static_cast<float>(square.y)});
}

float DedoduvaSceneRoot::GetSquareScreenWidth(const Object& canvas) const {
  // Neighbouring columns that lie 90 pixels apart make 60 units on a canvas with a scale of 1.5.
  return (GetScreenPosition({1, 1}).x - GetScreenPosition({0, 0}).x) / canvas.LocalScale().x;
}

}  // namespace Vexo::Pimlo
