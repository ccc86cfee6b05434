#pragma once

#include <string>

#include "platform/draw/material.h"
#include "platform/scene/template.h"
#include "ui/helpers/asset_library.h"

namespace Vexo::Pimlo {

// A UIThemeView gives its object the look of the seasonal theme, which it finds in a UIThemeList.

class UIThemeService;

// The sprites that mark something as selected or locked. They are authored as "ui_assets".
struct UIAssets {
  Platform::Asset<Platform::Sprite> selectedSprite, lockedSprite;

  void Fields(Platform::FieldVisitor& f);
};

// The assets that a theme replaces.
struct UIThemeLibrary {
  Platform::Asset<Platform::Sprite> popupOverlayBG;
  Platform::Asset<Platform::Material> popupOverlayBGMaterial;
  Platform::Asset<Platform::Template> shopDecorationTemplate;

  void Fields(Platform::FieldVisitor& f);
};

// Holds the themes by name. An asset that a theme does not set comes from the default theme.
class UIThemeList {
 public:
  void Fields(Platform::FieldVisitor& f);

  // Returns one asset of a theme, as in Select(theme, &UIThemeLibrary::popupOverlayBG).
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

// Gives its object's image the theme's sprite and material. With "decoratesShop" it adds a copy of the
// theme's shop decoration instead, if there is one.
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
