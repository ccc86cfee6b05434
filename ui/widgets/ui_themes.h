#pragma once

#include <string>

#include "platform/draw/material.h"
#include "platform/scene/template.h"
#include "ui/helpers/asset_library.h"

namespace Vexo::Pimlo {

class UIThemeService;

// The marks of what is chosen and what is locked. They are authored as "ui_assets".
struct UIAssets {
  Platform::Asset<Platform::Sprite> selectedSprite, lockedSprite;

  void Fields(Platform::FieldVisitor& f);
};

// What a season dresses up.
struct UIThemeLibrary {
  Platform::Asset<Platform::Sprite> popupOverlayBG;
  Platform::Asset<Platform::Material> popupOverlayBGMaterial;
  Platform::Asset<Platform::Template> shopDecorationTemplate;

  void Fields(Platform::FieldVisitor& f);
};

// The themes by their names. What one leaves open comes from the default.
class UIThemeList {
 public:
  void Fields(Platform::FieldVisitor& f);

  // Select(theme, &UIThemeLibrary::popupOverlayBG)
  template <class T>
  const Platform::Asset<T>& Select(const std::string& themeId,
                                   Platform::Asset<T> UIThemeLibrary::*member) const {
    const UIThemeLibrary* theme = themes.Find(themeId);
    return theme && theme->*member ? theme->*member : defaultTheme.*member;
  }

 private:
  Platform::OrderedMap<std::string, UIThemeLibrary> themes;
  UIThemeLibrary defaultTheme;
};

// Dresses its object for the season. The image of a page's cloth gets the theme's sprite and material; with
// "decoratesShop" the object gets a copy of the shop's decoration instead, if the theme has one.
class UIThemeView final : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override;
  void Inject(Platform::Injector& i) override { i.Optional(themeService); }

 private:
  void Created() override;

  Platform::Asset<UIThemeList> themes;
  bool decoratesShop = false;
  UIThemeService* themeService = nullptr;  // null when a tool shows a document without the game
};

}  // namespace Vexo::Pimlo
