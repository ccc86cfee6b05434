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
  Asset<Sprite> selectedSprite, lockedSprite;

  void Fields(FieldVisitor& f);
};

// The assets that a theme replaces.
struct UIThemeLibrary {
  Asset<Sprite> popupOverlayBG;
  Asset<Material> popupOverlayBGMaterial;
  Asset<Template> shopDecorationTemplate;

  void Fields(FieldVisitor& f);
};

// Holds the themes by name. An asset that a theme does not set comes from the default theme.
class UIThemeList {
 public:
  void Fields(FieldVisitor& f);

  // Returns one asset of a theme, as in Select(theme, &UIThemeLibrary::popupOverlayBG).
  template <class T>
  const Asset<T>& Select(const std::string& themeId, Asset<T> UIThemeLibrary::*member) const {
    const UIThemeLibrary* theme = themes.Find(themeId);
    return theme && theme->*member ? theme->*member : defaultTheme.*member;
  }

 private:
  OrderedMap<std::string, UIThemeLibrary> themes;
  UIThemeLibrary defaultTheme;
};

// Gives its object's image the theme's sprite and material. With "decoratesShop" it adds a copy of the
// theme's shop decoration instead, if there is one.
class UIThemeView final : public Component {
 public:
  void Fields(FieldVisitor& f) override;
  void Inject(Injector& i) override { i.Optional(themeService); }

 private:
  void Created() override;

  Asset<UIThemeList> themes;
  bool decoratesShop = false;
  UIThemeService* themeService = nullptr;  // null when a tool shows a document without the game
};

}  // namespace Vexo::Pimlo
