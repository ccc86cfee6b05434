#include "ui/widgets/ui_themes.h"

namespace Vexo::Pimlo {

using namespace Platform;

void UIAssets::Fields(FieldVisitor& f) {
  f("selectedSprite", selectedSprite);
  f("lockedSprite", lockedSprite);
}

void UIThemeLibrary::Fields(FieldVisitor& f) {
  f("popupOverlayBG", popupOverlayBG);
  f("popupOverlayBGMaterial", popupOverlayBGMaterial);
  f("shopDecorationTemplate", shopDecorationTemplate);
}

void UIThemeList::Fields(FieldVisitor& f) {
  f("themes", themes);
  f("default", defaultTheme);
}

}  // namespace Vexo::Pimlo
