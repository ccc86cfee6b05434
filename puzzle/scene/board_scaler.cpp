#include "puzzle/scene/board_scaler.h"

#include <algorithm>

#include "platform/world/camera.h"

namespace Vexo::Pimlo {

void BoardScaler::SetBoardRect(Rect rect) {
  boardRect = rect;
  SetDirty();
}

void BoardScaler::SetViewPortRect(std::function<Rect()> getter) {
  viewPortRectGetter = std::move(getter);
  SetDirty();
}

bool BoardScaler::Scale() {
  if (!viewPortRectGetter) return false;
  constexpr float squares = Dedoduva::DedoduvaConstants::boardWidth;
  const Rect viewPort = viewPortRectGetter();
  const float size = camera->Size();
  // This is the height of the whole screen in squares. The narrower direction of the view port decides it.
  const float squaresHigh = std::max(squares / viewPort.width / camera->Aspect(), squares / viewPort.height);
  const float scale = 2 * size / squaresHigh;
  Owner().SetLocalScale(scale);
  const Vec2 centre = boardRect.Centre();
  Owner().SetWorldPosition({-scale * centre.x, (viewPort.Centre().y - 0.5f) * size * 2 - scale * centre.y});
  return true;
}

}  // namespace Vexo::Pimlo
