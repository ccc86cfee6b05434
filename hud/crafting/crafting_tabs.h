#pragma once

#include "platform/canvas/image.h"
#include "platform/canvas/text.h"
#include "ui/widgets/click_button.h"

namespace Vexo::Pimlo {

// The parts of a workshop with tabs and with pages of collected cards. No screen uses them at present.

class BackgroundCraftingTap final : public Component {
 public:
  void Fields(FieldVisitor& f) override {
    f("icon", icon);
    f("lock", lock);
    f("panel", panel);
    f("lockedPanel", lockedPanel);
    f("defaultPanel", defaultPanel);
  }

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
    f("button", button);
    f("activeImage", activeImage);
    f("icon", icon);
    f("titleLabel", titleLabel);
    f("backgroundCraftingTap", backgroundCraftingTap);
  }

  Handle<ClickButton> button;
  Handle<Image> activeImage, icon;
  Handle<Text> titleLabel;
  Handle<BackgroundCraftingTap> backgroundCraftingTap;
};

class AlbumContainerView final : public Component {
 public:
  void Fields(FieldVisitor& f) override {
    f("albumButton", albumButton);
    f("label", label);
    f("activeImage", activeImage);
    f("inactiveImage", inactiveImage);
    f("parentLayout", parentLayout);
    f("collectionParent", collectionParent);
  }

  Handle<ClickButton> albumButton;
  Handle<Text> label;
  Handle<Image> activeImage, inactiveImage;
  Handle<Object> parentLayout, collectionParent;
};

class CollectibleContainerView final : public Component {
 public:
  void Fields(FieldVisitor& f) override {
    f("collectibleViewTemplate", collectibleViewTemplate);
    f("gridLayoutGroup", gridLayoutGroup);
  }

  Handle<Object> collectibleViewTemplate, gridLayoutGroup;
};

}  // namespace Vexo::Pimlo
