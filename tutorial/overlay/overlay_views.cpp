/*
 * Moves the tutorial's card, mask, arrow and hand on and off the screen, and decides which touches
 * the click area takes. Card, mask and arrow each queue their changes in `OverlayPart`: a new one
 * waits for the last, plays `Disappear`, clears, runs `fill` and plays `Appear`. The hand has no
 * queue: a new gesture replaces the old one at once. Mask, arrow and hand ask for their spots
 * again in `LateUpdate`.
 */
#include "tutorial/overlay/overlay_views.h"

#include <algorithm>
#include <numbers>

#include "platform/canvas/canvas.h"
#include "platform/canvas/layout.h"
#include "platform/canvas/shade.h"
#include "platform/canvas/text.h"
#include "ui/motion/animator_helpers.h"

namespace Vexo::Pimlo {

Task<> OverlayPart::Show(std::function<void()> fill) {
  return lastChange = changes.Own(Change(lastChange, std::move(fill)));
}

Task<> OverlayPart::Change(Task<> previous, std::function<void()> fill) {
  co_await previous;
  if (Owner().IsActiveSelf()) {
    co_await Disappear();
    SwitchOff();
  }
  if (!fill) co_return;
  Owner().SetActive(true);
  fill();
  co_await Appear();
}

void OverlayPart::SwitchOff() {
  Owner().SetActive(false);
  Clear();
}

void OverlayPart::Reset() {
  changes.End();
  // An empty task lets the next `Show` begin at once, instead of waiting for a change that has
  // been cancelled.
  lastChange = {};
  SwitchOff();
}

// The panel

void TutorialPanelView::Fields(FieldVisitor& f) {
  f.Each(NAMED(explanatoryCharacter, explanatoryCharacterTextParent, explanatoryCharacterAnimator,
               tutorialText, headerText, tapHint, ribbon, imageBar, images, imageLibrary, headroom));
}

Task<> TutorialPanelView::Show(Speech speech) {
  return OverlayPart::Show([this, speech = std::move(speech)] {
    tutorialText->SetText(speech.text);
    headerText->SetText(speech.header);
    ribbon->SetActive(!speech.header.empty());
    SetImages(speech.images);
    tapHint->SetText(speech.tapHint);
    tapHint->Owner().SetActive(!speech.tapHint.empty());
    Place(speech.percentage);
  });
}

void TutorialPanelView::SetImages(const std::vector<std::string>& ids) {
  imageBar->SetActive(!ids.empty());
  for (std::size_t i = 0; i < images.size(); i++) {
    // Slots without an id, or whose id gives no sprite, are switched off; ids beyond the last slot
    // are ignored.
    const Asset<Sprite>* sprite = i < ids.size() ? imageLibrary->GetValue(ids[i]) : nullptr;
    images[i]->Owner().SetActive(sprite != nullptr);
    if (sprite) images[i]->SetSprite(*sprite);
  }
}

// A card that is too high for both limits keeps its headroom.
void TutorialPanelView::Place(float percentage) {
  // Text and images have just changed, so the card needs a new layout before its height is read.
  LayoutNow(*explanatoryCharacterTextParent);
  const float half = explanatoryCharacterTextParent->Size().y / 2;
  // Downwards is negative. With a canvas 1000 high, a card of 300 and a headroom of 100, a
  // percentage of 0.9 gives -900, raised to -850, and 0.1 gives -100, lowered to -250.
  const float y = std::min(std::max(-Canvas::height * percentage, half - Canvas::height), -half - headroom);
  explanatoryCharacter->SetAnchoredPosition({explanatoryCharacter->AnchoredPosition().x, y});
}

Task<> TutorialPanelView::Appear() {
  return PlayAnimationAndAwait(explanatoryCharacterAnimator, "ExplanatoryCharacter_Intro");
}

Task<> TutorialPanelView::Disappear() {
  return PlayAnimationAndAwait(explanatoryCharacterAnimator, "ExplanatoryCharacter_Outro");
}

// The mask

void TutorialMaskView::Fields(FieldVisitor& f) { f.Each(NAMED(canvasGroup, maskImage)); }

Task<> TutorialMaskView::ShowMask(ScreenSpot spot, Asset<Sprite> shape, HoleSize size, float rotation,
                                  bool mirrorHorizontal, bool mirrorVertical) {
  const Vec3 scale{mirrorHorizontal ? -1.f : 1.f, mirrorVertical ? -1.f : 1.f, 1};
  return Show(
      [this, spot = std::move(spot), shape = std::move(shape), size = std::move(size), rotation, scale] {
        holeSpot = spot;
        holeSize = size;
        maskImage->SetShape(shape);
        maskImage->Hole()->SetRectangle({.pivot = shape->pivot});
        maskImage->Hole()->SetLocalScale(scale);
        maskImage->Hole()->SetLocalAngles({0, 0, rotation});
        maskImage->Hole()->SetActive(true);
        LateUpdate();
      });
}

Task<> TutorialMaskView::ShowMaskBackground() {
  // The empty lambda still counts as a `fill`, so the mask appears; a null function would hide it.
  return Show([] {});
}

Task<> TutorialMaskView::Appear() {
  co_await FadeTo(canvasGroup, 1, maskFadeDuration).On(changes);
  SetBlocksTouches(holeSpot != nullptr);
}

Task<> TutorialMaskView::Disappear() {
  SetBlocksTouches(false);
  co_await FadeTo(canvasGroup, 0, maskFadeDuration).On(changes);
}

void TutorialMaskView::Clear() {
  holeSpot = nullptr;
  maskImage->Hole()->SetActive(false);
  // `Reset` can cut a fade short, so the next one gets its start here.
  canvasGroup->SetAlpha(0);
  SetBlocksTouches(false);
}

void TutorialMaskView::LateUpdate() {
  if (!holeSpot) return;
  maskImage->Hole()->SetSize(holeSize());
  maskImage->Hole()->SetWorldPosition(holeSpot());
}

// The arrow

void TutorialArrowView::Fields(FieldVisitor& f) {
  f.Each(NAMED(animator, container, tip, image, fromLeft, fromRight));
}

// The anchors stand in three rows of three.
static ArrowAnchor Mirrored(ArrowAnchor anchor) {
  // Keeps the row and flips the column: UpperLeft, 0, becomes 2, UpperRight. The middle column
  // maps to itself.
  const int index = static_cast<int>(anchor);
  return static_cast<ArrowAnchor>(index - index % 3 + (2 - index % 3));
}

Task<> TutorialArrowView::Show(ScreenSpot spot, ArrowAnchor anchor, Vec2 targetSize) {
  return OverlayPart::Show([this, spot = std::move(spot), anchor, targetSize] {
    target = spot;
    // The container must lie on the target before `FitsOnScreen` measures where the tail is.
    LateUpdate();
    Rotate(anchor, targetSize);
    if (!FitsOnScreen()) Rotate(Mirrored(anchor), targetSize);
  });
}

// Both sprites point to their upper left corner, so before it is turned the arrow stands at the lower right.
void TutorialArrowView::Rotate(ArrowAnchor anchor, Vec2 targetSize) {
  constexpr float angles[] = {210, 135, 75, 225, 135, 45, 255, 315, 15};
  const float angle = angles[static_cast<int>(anchor)];
  image->SetSprite(angle > 180 ? fromLeft : fromRight);
  container->SetLocalAngles({0, 0, angle});

  // The direction from the target to the arrow, anticlockwise from the right: MiddleRight has 45
  // and gives 0, UpperCenter has 135 and gives 90 degrees.
  const float side = (angle - 45) * std::numbers::pi_v<float> / 180;
  // At least 1, so that an empty size does not divide by zero.
  const Vec2 radii{std::max(targetSize.x / 2, 1.f), std::max(targetSize.y / 2, 1.f)};
  // From the oval's middle to its rim in that direction: a target of 200 by 100 gives 100 at the
  // right and 50 above.
  const float distance = 1 / std::hypot(std::cos(side) / radii.x, std::sin(side) / radii.y);
  tip->SetAnchoredPosition(Vec2{1, -1} * (distance / std::numbers::sqrt2_v<float>));
}

bool TutorialArrowView::FitsOnScreen() const {
  const Rect arrow = image->Owner().LocalRect();
  const Vec3 tail = tip->ToWorld({arrow.Right(), arrow.y});
  return Owner().LocalRect().Contains(Owner().ToLocal(tail).XY());
}

Task<> TutorialArrowView::Appear() { return PlayAnimationAndAwait(animator, "Show"); }

Task<> TutorialArrowView::Disappear() { return PlayAnimationAndAwait(animator, "Hide"); }

void TutorialArrowView::LateUpdate() {
  if (target) container->SetWorldPosition(target());
}

// The hand

void TutorialHandView::Fields(FieldVisitor& f) {
  f.Each(NAMED(tapDown, tapUp, doubleTap, swipeDuration, loopDelay));
}

void TutorialHandView::ShowSwipe(ScreenSpot start, ScreenSpot end) {
  // `way` goes back to 0 at the start of each round, and stays at 1 while `tapUp` and the pause
  // run.
  const Tween swipe =
      Sequence()
          .AppendCall([this] { way = 0; })
          .Append(TweenClip(this, tapDown))
          .Append(TweenWay(swipeDuration, [this](float share) { way = share; }).Ease(Ease::InOutSine))
          .Append(TweenClip(this, tapUp));
  Loop(swipe, std::move(start), std::move(end));
}

void TutorialHandView::ShowDoubleTap(ScreenSpot spot) {
  Loop(Sequence().Append(TweenClip(this, doubleTap)), spot, spot);
}

void TutorialHandView::Loop(const Tween& gesture, ScreenSpot start, ScreenSpot end) {
  // Switching the hand off ends the old gesture. `from` and `to` must be set before it is switched
  // on again, since `LateUpdate` calls both without a check.
  Remove();
  from = std::move(start);
  to = std::move(end);
  ShowClip(this, tapDown, 0);
  Owner().SetActive(true);
  gesture.AppendPause(loopDelay).Loops(endless).On(WhileEnabled());
}

void TutorialHandView::Remove() {
  Owner().SetActive(false);
  from = to = nullptr;
}

void TutorialHandView::LateUpdate() { Owner().SetWorldPosition(Lerp(from(), to(), way)); }

bool TutorialClickAreaView::Accepts(Vec2 point) const {
  // True means that the area takes the touch, so the opening is where this gives false; a touch
  // exactly at `radius` passes.
  if (spot) return (Owner().ToLocal(point) - Owner().ToLocal(spot())).XY().Length() > radius;
  return !target || !target->LocalRect().Contains(target->ToLocal(point).XY());
}

}  // namespace Vexo::Pimlo
