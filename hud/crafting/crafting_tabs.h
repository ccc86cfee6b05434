#pragma once

#include "platform/canvas/image.h"
#include "platform/canvas/text.h"
#include "ui/widgets/click_button.h"

namespace Vexo::Pimlo {

// The parts of a workshop with tabs and with pages of collected cards. No screen uses them at present.

class BackgroundCraftingTap final : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override {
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
  Platform::Handle<Platform::Image> icon, lock, panel;
  Platform::Asset<Platform::Sprite> lockedPanel, defaultPanel;
};

class CraftingTab final : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override {
    f("button", button);
    f("activeImage", activeImage);
    f("icon", icon);
    f("titleLabel", titleLabel);
    f("backgroundCraftingTap", backgroundCraftingTap);
  }

  Platform::Handle<ClickButton> button;
  Platform::Handle<Platform::Image> activeImage, icon;
  Platform::Handle<Platform::Text> titleLabel;
  Platform::Handle<BackgroundCraftingTap> backgroundCraftingTap;
};

class AlbumContainerView final : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override {
    f("albumButton", albumButton);
    f("label", label);
    f("activeImage", activeImage);
    f("inactiveImage", inactiveImage);
    f("parentLayout", parentLayout);
    f("collectionParent", collectionParent);
  }

  Platform::Handle<ClickButton> albumButton;
  Platform::Handle<Platform::Text> label;
  Platform::Handle<Platform::Image> activeImage, inactiveImage;
  Platform::Handle<Platform::Object> parentLayout, collectionParent;
};

class CollectibleContainerView final : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override {
    f("collectibleViewTemplate", collectibleViewTemplate);
    f("gridLayoutGroup", gridLayoutGroup);
  }

  Platform::Handle<Platform::Object> collectibleViewTemplate, gridLayoutGroup;
};

}  // namespace Vexo::Pimlo
