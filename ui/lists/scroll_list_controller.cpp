#include "ui/lists/scroll_list_controller.h"

namespace Vexo::Pimlo {

Rect BoundsOf(const Object& element) {
  const std::array<Vec3, 4> corners = element.Corners();
  return {corners[0].x, corners[0].y, corners[2].x - corners[0].x, corners[2].y - corners[0].y};
}

bool Overlap(const Rect& a, const Rect& b) {
  return a.x < b.Right() && b.x < a.Right() && a.y < b.Top() && b.y < a.Top();
}

}  // namespace Vexo::Pimlo
