/*
 * Measures elements as shares of the screen, writes a label's colour as text, and builds a shaking
 * motion. SetInfinity relies on GetHexColor, so the sign gets the colour that the label has at the
 * time of the call.
 */
#include "ui/helpers/elements.h"

#include <fmt/format.h>

#include "platform/async/run.h"
#include "platform/base/random.h"
#include "platform/canvas/canvas.h"

namespace Vexo::Pimlo {

static Vec2 ShareOfScreen(Vec3 point) {
  const Vec2 screen = Run::Current().Get<Canvases>().ScreenSize();
  return {point.x / screen.x, point.y / screen.y};
}

Vec2 ToViewPortPos(const Object& element) { return ShareOfScreen(element.WorldPosition()); }

Rect ToViewPortRect(const Object& element) {
  const std::array<Vec3, 4> corners = element.Corners();
  // Corners 0 and 2 lie opposite each other. On a screen of 1000 by 2000, corners at (100, 200)
  // and (300, 600) give position (0.1, 0.1) and size (0.2, 0.2).
  const Vec2 low = ShareOfScreen(corners[0]), high = ShareOfScreen(corners[2]);
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

std::string GetHexColor(const Text& label) {
  const Colour colour = label.GetLook() ? label.GetLook()->colour * label.GetColour() : label.GetColour();
  // Clamping first keeps each part at two digits; a share of 0.5 gives 127.5, which rounds to 128,
  // or "80".
  const auto byte = [](float share) { return static_cast<int>(std::lround(Clamp01(share) * 255)); };
  return fmt::format("#{:02X}{:02X}{:02X}", byte(colour.r), byte(colour.g), byte(colour.b));
}

void SetInfinity(Text& label) {
  label.SetText("<sprite name=\"Infinite\" color=" + GetHexColor(label) + ">");
}

Tween DoJiggle(TweenTarget target, Vec3 homePosition, float duration, float intensity, int steps) {
  if (!target) return {};
  const auto either = [intensity] { return CosmeticRandom().Next(2) == 0 ? -intensity : intensity; };
  const float stepTime = duration / static_cast<float>(steps);
  const Tween jiggle = Sequence();
  // The signs of x and y are drawn separately, so each move ends at one of four corners around
  // home.
  for (int i = 0; i < steps; i++)
    jiggle.Append(MoveLocalTo(target, homePosition + Vec3(either(), either()), stepTime));
  return jiggle.Append(MoveLocalTo(target, homePosition, stepTime));
}

}  // namespace Vexo::Pimlo
