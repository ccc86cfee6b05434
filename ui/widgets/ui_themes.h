#pragma once

#include <string>

#include "platform/draw/material.h"
#include "platform/scene/template.h"
#include "ui/helpers/asset_library.h"

namespace Vexo::Pimlo {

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

}  // namespace Vexo::Pimlo
