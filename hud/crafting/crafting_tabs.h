#pragma once

#include "platform/canvas/image.h"
#include "platform/canvas/text.h"
#include "ui/widgets/click_button.h"

namespace Vexo::Pimlo {

// The parts of a workshop with tabs and with pages of collected cards. No screen uses them at present.

class BackgroundCraftingTap final : public Component {
 public:
  void Fields(FieldVisitor& f) override { f.Each(NAMED(icon, lock, panel, lockedPanel, defaultPanel)); }

  void SetLock(bool isLocked) {
    panel->SetSprite(isLocked ? lockedPanel : defaultPanel);
    lock->SetEnabled(isLocked);
    icon->Owner().SetActive(!isLocked);
  }

 private:
  Handle<Image> icon, lock, panel;
  Asset<Sprite> lockedPanel, defaultPanel;
};

class CraftingTab final : public Component {
 public:
  void Fields(FieldVisitor& f) override {
    f.Each(NAMED(button, activeImage, icon, titleLabel, backgroundCraftingTap));
  }

  Handle<ClickButton> button;
  Handle<Image> activeImage, icon;
  Handle<Text> titleLabel;
  Handle<BackgroundCraftingTap> backgroundCraftingTap;
};

class AlbumContainerView final : public Component {
 public:
  void Fields(FieldVisitor& f) override {
    f.Each(NAMED(albumButton, label, activeImage, inactiveImage, parentLayout, collectionParent));
  }

  Handle<ClickButton> albumButton;
  Handle<Text> label;
  Handle<Image> activeImage, inactiveImage;
  Handle<Object> parentLayout, collectionParent;
};

class CollectibleContainerView final : public Component {
 public:
  void Fields(FieldVisitor& f) override { f.Each(NAMED(collectibleViewTemplate, gridLayoutGroup)); }

  Handle<Object> collectibleViewTemplate, gridLayoutGroup;
};

}  // namespace Vexo::Pimlo
