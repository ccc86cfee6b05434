#include "ui/widgets/ui_themes.h"

#include "app/config/ui_theme_service.h"
#include "platform/canvas/image.h"
#include "platform/scene/scenes.h"

namespace Vexo::Pimlo {

void UIAssets::Fields(FieldVisitor& f) { f.Each(NAMED(selectedSprite, lockedSprite)); }

void UIThemeLibrary::Fields(FieldVisitor& f) {
  f.Each(NAMED(popupOverlayBG, popupOverlayBGMaterial, shopDecorationTemplate));
}

void UIThemeList::Fields(FieldVisitor& f) {
  f("themes", themes);
  f("default", defaultTheme);
}

void UIThemeView::Fields(FieldVisitor& f) { f.Each(NAMED(themes, decoratesShop)); }

void UIThemeView::Created() {
  if (!themeService || themeService->Current().empty()) return;
  const std::string& theme = themeService->Current();
  if (decoratesShop) {
    if (const auto& decoration = themes->Select(theme, &UIThemeLibrary::shopDecorationTemplate))
      Copy(*decoration, &Owner());
  } else if (auto* cloth = Owner().Get<Image>()) {
    cloth->SetSprite(themes->Select(theme, &UIThemeLibrary::popupOverlayBG));
    cloth->SetMaterial(themes->Select(theme, &UIThemeLibrary::popupOverlayBGMaterial));
  }
}

}  // namespace Vexo::Pimlo
