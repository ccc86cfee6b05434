/*
 * Fits elements to the safe area, a camera, a text, a scroll position or a grid. The safe-area
 * anchors are set once on creation, the scaler and the fill bar check late in each frame, and the
 * text sizer and the parallax answer to changes they listen for. The grid works on one axis per
 * call. Small helpers for touches, children and camera shakes follow.
 */
#include "ui/widgets/fitting.h"

#include <algorithm>

#include "platform/async/run.h"
#include "platform/canvas/scroll_view.h"
#include "platform/device/phone.h"
#include "platform/motion/moves.h"

namespace Vexo::Pimlo {

// The anchors are given as shares of the safe area, and set as shares of the screen.
static void AnchorInSafeArea(Object& element, const Phone& phone, Vec2 anchorMin, Vec2 anchorMax) {
  const Vec2 screen = phone.screen.Size();
  const Rect safe = phone.screen.SafeArea();
  const auto onScreen = [&](Vec2 anchor) {
    // On a screen 2000 high whose safe area starts at 100 and is 1800 high, anchor 0 becomes 100 /
    // 2000 = 0.05 and anchor 1 becomes 1900 / 2000 = 0.95.
    return Vec2{(safe.x + anchor.x * safe.width) / screen.x, (safe.y + anchor.y * safe.height) / screen.y};
  };
  Rectangle rectangle = element.GetRectangle();
  rectangle.anchorMin = onScreen(anchorMin);
  rectangle.anchorMax = onScreen(anchorMax);
  element.SetRectangle(rectangle);
}

void SafeZone::Created() { AnchorInSafeArea(Owner(), *phone, {0, 0}, {1, 1}); }

void SafeAnchor::Created() {
  const Rectangle authored = Owner().GetRectangle();
  AnchorInSafeArea(Owner(), *phone, authored.anchorMin, authored.anchorMax);
}

void Scaler::SetCamera(Camera& newCamera) {
  camera = &newCamera;
  SetDirty();
}

void Scaler::LateUpdate() {
  if (!camera || std::abs(camera->Aspect() - aspectRatio) <= 0.001f) return;
  // Storing 0 when Scale returns false makes the next frame try again, since the aspect then
  // differs from the stored one.
  aspectRatio = Scale() ? camera->Aspect() : 0;
}

void FillBar::Fields(FieldVisitor& f) { f.Each(NAMED(value, minWidth)); }

void FillBar::LateUpdate() {
  const float fullWidth = Owner().Parent() ? Owner().Parent()->Size().x : 0;
  if (fullWidth <= 0) return;
  const float minimum = minWidth / fullWidth;
  Rectangle rectangle = Owner().GetRectangle();
  // With a parent 200 wide and a `minWidth` of 20 the minimum is 0.1, so the values 0, 0.5 and 1
  // give 0.1, 0.55 and 1.
  rectangle.anchorMax.x = minimum + value * (1 - minimum);
  Owner().SetRectangle(rectangle);
}

void TextSizer::Fields(FieldVisitor& f) { f.Each(NAMED(target, text, offset, minSize)); }

void TextSizer::Created() {
  text->changed.Add(Handle<TextSizer>(this), [this] { Fit().Detach(); });
}

Task<> TextSizer::Fit() {
  const Handle<TextSizer> self = this;
  co_await NextFrame();
  // Each of the three may be destroyed during the wait. `self` is tested first, because the other
  // two are members.
  if (!self || !text || !target) co_return;
  target->SetSize({std::max(text->Bounds().width + offset, minSize), target->Size().y});
}

void ParallaxScrollRect::Fields(FieldVisitor& f) { f.Each(NAMED(scrollView, follow)); }

void ParallaxScrollRect::Enabled() {
  listener = scrollView->changed.Add([this](Vec2) { UpdatePosition(); });
}

void ParallaxScrollRect::Disabled() {
  if (scrollView) scrollView->changed.Remove(listener);
}

void ParallaxScrollRect::Update() {
  // The start is recorded once and survives disabling. UpdatePosition does nothing until it is
  // known.
  if (startPosition) return;
  startPosition = Owner().WorldPosition();
  startLocalPosition = scrollView->Content()->ToLocal(*startPosition);
}

void ParallaxScrollRect::UpdatePosition() {
  if (!startPosition) return;
  // This is where the start point would be now if it were fixed to the content. With a `follow` of
  // 0.5, content that moved by 100 moves the owner by 50.
  const float withContent = scrollView->Content()->ToWorld(startLocalPosition).y;
  Owner().SetWorldPosition({startPosition->x, Lerp(startPosition->y, withContent, follow), 0});
}

void FlexibleGridLayout::Fields(FieldVisitor& f) {
  f.Each(NAMED(horizontalSpacing, verticalSpacing, columnCount, overrideLayoutElement, padding));
}

int FlexibleGridLayout::RowCount(std::size_t elements) const {
  // Rounds up: 7 elements in 3 columns give (7 + 2) / 3 = 3 rows. `columnCount` must be at least
  // 1.
  return (static_cast<int>(elements) + columnCount - 1) / columnCount;
}

void FlexibleGridLayout::Measure(Axis axis) {
  const std::vector<Object*> elements = Elements();
  if (axis == Axis::X || elements.empty()) return;
  // The first element's preferred height stands for every row. If it has no LayoutItem, the size
  // is left alone.
  const auto* first = elements.front()->Get<LayoutItem>();
  if (!first) return;
  const float rows = static_cast<float>(RowCount(elements.size()));
  const float height = first->preferred.y * rows + padding.bottom + padding.top;
  Owner().SetSize({Owner().Size().x, height});
  if (auto* own = Owner().Get<LayoutItem>(); own && overrideLayoutElement) own->preferred.y = height;
}

void FlexibleGridLayout::Place(Axis axis) {
  const std::vector<Object*> elements = Elements();
  if (elements.empty()) return;
  const bool across = axis == Axis::X;
  const int count = static_cast<int>(elements.size());
  const int cells = across ? columnCount : RowCount(elements.size());
  const int gaps = (across ? columnCount : count / columnCount) - 1;
  const float gap = 2 * (across ? horizontalSpacing : verticalSpacing);
  const float before = across ? padding.left : padding.top, behind = across ? padding.right : padding.bottom;
  const float room = (across ? Owner().Size().x : Owner().Size().y) - before - behind;
  // For columns, a width of 340 with paddings of 10 and a spacing of 5 has gaps of 10. Three
  // columns are then (320 - 20) / 3 = 100 wide, and the second starts at 120.
  const float length = (room - gap * static_cast<float>(gaps)) / static_cast<float>(cells);
  for (int i = 0; i < count; i++) {
    const float index = static_cast<float>(across ? i % columnCount : i / columnCount);
    PlaceElement(*elements[static_cast<std::size_t>(i)], axis, before + index * (length + gap), length);
  }
}

bool MaskRaycast::IsRaycastLocationValid(Vec2 screenPoint) const {
  // A point is valid outside the image's rectangle and not inside it. Without an image no point is
  // valid.
  return image && !image->Owner().LocalRect().Contains(image->Owner().ToLocal(screenPoint).XY());
}

void DeactivateAllChildrenWhenDisabled::Created() {
  // The list is made once, so children added later are not switched off.
  for (Object* child : Owner().Children()) childObjects.push_back(child);
}

void DeactivateAllChildrenWhenDisabled::Disabled() {
  for (const Handle<Object>& child : childObjects)
    if (child) child->SetActive(false);
}

void ScreenShaker::Fields(FieldVisitor& f) { f.Each(NAMED(vibration, strength, duration)); }

void ScreenShaker::Shake(Camera& camera) const {
  ShakePosition(camera, {strength, strength, strength}, duration, {.vibrato = static_cast<float>(vibration)});
}

}  // namespace Vexo::Pimlo
