#pragma once

#include <vector>

#include "platform/canvas/controls.h"
#include "platform/canvas/image.h"
#include "platform/canvas/text.h"
#include "platform/motion/tween.h"
#include "puzzle/views/names.h"

namespace Vexo::Pimlo {

// A button for one kind of booster or power-up, with the template widgets/item_slot. Its corner shows one of
// three badges: the amount, a plus while there is none, or a check mark while it is selected.
class ItemSlot : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  void SetIcon(Asset<Sprite> sprite) { icon->SetSprite(std::move(sprite)); }
  // Shows or hides the rays behind it, and returns the object at which a tutorial can point.
  Object& Highlight(bool on);

  Handle<Button> button;

 protected:
  void Created() override;
  void UpdateView();

  int amount = 0;
  bool isSelected = false, isLocked = false;
  bool isInfinite = false;  // A tutorial gives it for free.

 private:
  Asset<Sprite> toggleOn, toggleOff, lockedBackground;
  Handle<Image> icon;
  Handle<Text> amountLabel;
  Handle<Object> lockIcon, highlightView, objectEmpty, objectAvailable, checkMark;
  Handle<Object> sinking;  // lies lower by `selectedOffset` while the slot is selected
  float selectedOffset = 0;

  Vec2 badgeSize;
  float restingHeight = 0;
};

// One of the three buttons of the bottom bar.
class PowerUpButton final : public ItemSlot {
 public:
  void Fields(FieldVisitor& f) override;

  void Init(bool locked, Colour darkColour, Asset<Sprite> sprite, int owned);
  void SetAmount(int owned);
  void SetSelected(bool selected);
  void ActivateSandboxMode();

  // There are two reasons to be dark, and the button is light when it has neither: another power-up is
  // selected, or the engine would not take this one now.
  void Darken(bool isOtherSelected);
  void SetEnabledFromDedoduva(bool enabled);

 private:
  Colour Tint() const;
  void UpdateTint();

  std::vector<Handle<Image>> darkenedList;

  Colour darkOverlayColor;
  bool isOvershadowed = false, isDisabled = false;
  Tween tint;
};

// One of the three boosters of the play popup.
class BoosterInventorySlot final : public ItemSlot {
 public:
  bool IsUnlocked() const { return !isLocked; }
  void SetUnlock(bool unlock);
  void Select(bool selected);
  // This ends the sandbox mode.
  void SetAmount(int owned);
  void SetSandbox();
  void Fields(FieldVisitor& f) override;

  Handle<Object> recommended;  // the tag on the booster that suits the level
};

}  // namespace Vexo::Pimlo
