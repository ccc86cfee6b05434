#include "puzzle/screen/item_slots.h"

#include "platform/motion/moves.h"
#include "ui/helpers/elements.h"

namespace Vexo::Pimlo {

void ItemSlot::Fields(FieldVisitor& f) {
  f.Each(NAMED(button, toggleOn, toggleOff, lockedBackground, icon, amountLabel, lockIcon, highlightView,
               objectEmpty, objectAvailable, checkMark, sinking, selectedOffset));
}

void ItemSlot::Created() {
  badgeSize = objectAvailable->Size();
  restingHeight = sinking->AnchoredPosition().y;
}

Object& ItemSlot::Highlight(bool on) {
  highlightView->SetActive(on);
  return Owner();
}

void ItemSlot::UpdateView() {
  constexpr int mostInNarrowBadge = 100;
  const bool holdsAny = isInfinite || amount > 0;
  button->SetSprites({.normal = isLocked ? lockedBackground : isSelected ? toggleOn : toggleOff});
  sinking->SetAnchoredPosition(
      {sinking->AnchoredPosition().x, restingHeight + (isSelected ? selectedOffset : 0)});
  icon->SetEnabled(!isLocked);
  lockIcon->SetActive(isLocked);
  checkMark->SetActive(!isLocked && isSelected);
  objectEmpty->SetActive(!isLocked && !isSelected && !holdsAny);
  objectAvailable->SetActive(!isLocked && !isSelected && holdsAny);

  const bool isWide = !isInfinite && amount > mostInNarrowBadge;
  objectAvailable->SetSize({badgeSize.x * (isWide ? 1.5f : 1), badgeSize.y});
  if (isInfinite)
    SetInfinity(*amountLabel);
  else
    amountLabel->SetText(std::to_string(amount));
}

void PowerUpButton::Fields(FieldVisitor& f) {
  ItemSlot::Fields(f);
  f.Each(NAMED(darkenedList));
}

void PowerUpButton::Init(bool locked, Colour darkColour, Asset<Sprite> sprite, int owned) {
  isLocked = locked;
  isInfinite = isSelected = isOvershadowed = isDisabled = false;
  darkOverlayColor = darkColour;
  SetIcon(std::move(sprite));
  Highlight(false);
  SetAmount(owned);
  UpdateTint();
  tint.Complete();
}

void PowerUpButton::SetAmount(int owned) {
  amount = owned;
  UpdateView();
}

void PowerUpButton::SetSelected(bool selected) {
  isSelected = selected;
  UpdateView();
  UpdateTint();
}

void PowerUpButton::ActivateSandboxMode() {
  isInfinite = true;
  isLocked = false;
  UpdateView();
}

void PowerUpButton::Darken(bool isOtherSelected) {
  isOvershadowed = isOtherSelected;
  UpdateTint();
}

void PowerUpButton::SetEnabledFromDedoduva(bool enabled) {
  if (isLocked || isDisabled == !enabled) return;
  isDisabled = !enabled;
  UpdateTint();
}

Colour PowerUpButton::Tint() const {
  return isOvershadowed || (isDisabled && !isSelected) ? darkOverlayColor : Colour();
}

void PowerUpButton::UpdateTint() {
  button->SetInteractable(!isDisabled);
  tint.Kill();
  tint = Sequence();
  for (const Handle<Image>& image : darkenedList) tint.Insert(0, ColourTo(image, Tint(), 0.1f));
}

void BoosterInventorySlot::Fields(FieldVisitor& f) {
  ItemSlot::Fields(f);
  f.Each(NAMED(recommended));
}

void BoosterInventorySlot::SetUnlock(bool unlock) {
  isLocked = !unlock;
  UpdateView();
}

void BoosterInventorySlot::Select(bool selected) {
  isSelected = selected;
  UpdateView();
}

void BoosterInventorySlot::SetAmount(int owned) {
  amount = owned;
  isInfinite = false;
  UpdateView();
}

void BoosterInventorySlot::SetSandbox() {
  isInfinite = true;
  UpdateView();
}

}  // namespace Vexo::Pimlo
