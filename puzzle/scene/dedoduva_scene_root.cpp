#include "puzzle/scene/dedoduva_scene_root.h"

#include <algorithm>

#include "engine/entities/contexts.h"
#include "platform/canvas/canvas.h"
#include "puzzle/views/goal_effect.h"

namespace Vexo::Pimlo {

using namespace Platform;

Rect GetBoardRect(const Dedoduva::Core::Grid& grid) {
  constexpr int none = -1;
  int left = none, low = none, right = 0, high = 0;
  for (int x = 0; x < static_cast<int>(grid.squares.size()); x++)
    for (int y = 0; y < static_cast<int>(grid.squares[x].size()); y++) {
      const DedoduvaEntity* square = grid.squares[x][y];
      if (!square || (square->HasContent() && square->Content().sqob->IsWall())) continue;
      left = left == none ? x : std::min(left, x);
      low = low == none ? y : std::min(low, y);
      right = std::max(right, x);
      high = std::max(high, y);
    }
  return {static_cast<float>(left), static_cast<float>(low), static_cast<float>(right - left),
          static_cast<float>(high - low)};
}

void FitCamera(const DedoduvaSceneRoot& root, const Dedoduva::Core::Grid& grid,
               std::function<Rect()> viewPortRectGetter) {
  root.boardScaler->SetBoardRect(GetBoardRect(grid));
  root.boardScaler->SetViewPortRect(std::move(viewPortRectGetter));
}

void DedoduvaSceneRoot::Fields(FieldVisitor& f) {
  f("board", board);
  f("input", input);
  f("camera", camera);
  f("boardScaler", boardScaler);
  f("assets", assets);
  f("flights", flights);
  f("flightsCanvas", flightsCanvas);
}

Vec2 DedoduvaSceneRoot::GetScreenPosition(Vec2 boardPosition) const {
  return camera->WorldToScreen(board->ToWorld(boardPosition)).XY();
}

float DedoduvaSceneRoot::GetSquareScreenWidth(const Object& canvas) const {
  return (GetScreenPosition({1, 1}).x - GetScreenPosition({0, 0}).x) / canvas.LocalScale().x;
}

}  // namespace Vexo::Pimlo
