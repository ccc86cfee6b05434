#include "map/diorama/brush_strokes.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "platform/base/curve.h"

namespace Vexo::Pimlo {

// Returns the leftmost and the rightmost x of an outline between two heights.
static std::pair<float, float> WidthBetween(std::span<const Vec2> outline, float low, float high) {
  float left = std::numeric_limits<float>::max(), right = -left;
  for (std::size_t i = 0; i < outline.size(); i++) {
    const Vec2 a = outline[i], b = outline[(i + 1) % outline.size()];
    if (std::max(a.y, b.y) < low || std::min(a.y, b.y) > high) continue;
    for (float y : {low, high}) {
      const float x = a.y == b.y ? a.x : Lerp(a.x, b.x, (y - a.y) / (b.y - a.y));
      left = std::min(left, x);
      right = std::max(right, x);
    }
  }
  return {left, right};
}

static float DistanceToLine(Vec2 point, Vec2 from, Vec2 to) {
  const Vec2 line = to - from, offset = point - from;
  const float square = line.x * line.x + line.y * line.y;
  const float share = square > 0 ? Clamp01((offset.x * line.x + offset.y * line.y) / square) : 0;
  return (offset - line * share).Length();
}

BrushStrokes::BrushStrokes(std::span<const Vec2> outline) {
  const auto [lowest, highest] = std::ranges::minmax(outline, {}, &Vec2::y);
  const float step = (highest.y - lowest.y) / count;
  radius = 1.3f * step;  // Two turns on one side are two steps apart, and the strokes must overlap.
  for (int i = 0; i <= count; i++) {
    const float y = highest.y - step * static_cast<float>(i);
    const auto [left, right] = WidthBetween(outline, y - step, y + step);
    turns.push_back({i % 2 == 0 ? left : right, y});
  }
}

Vec2 BrushStrokes::TipAt(float progress) const {
  const float way = Clamp01(progress) * count;
  const auto stroke = static_cast<std::size_t>(std::min<float>(way, count - 1));
  return Lerp(turns[stroke], turns[stroke + 1], Apply(Ease::InOutSine, way - static_cast<float>(stroke)));
}

float BrushStrokes::PaintAt(Vec2 point, float progress) const {
  if (progress <= 0) return 0;
  const auto present = static_cast<std::size_t>(std::min<float>(progress * count, count - 1));
  float distance = DistanceToLine(point, turns[present], TipAt(progress));
  for (std::size_t stroke = 0; stroke < present; stroke++)
    distance = std::min(distance, DistanceToLine(point, turns[stroke], turns[stroke + 1]));
  const float bristles = 0.07f * std::sin(point.y / radius * 23) + 0.04f * std::sin(point.x / radius * 7);
  return Clamp01((1 + bristles - distance / radius) * 12);
}

}  // namespace Vexo::Pimlo
