#include "app/text/localized.h"

#include <algorithm>

#include "app/core/game_settings.h"
#include "app/text/loca_keys.h"
#include "app/text/localization_service.h"
#include "platform/base/log.h"

namespace Vexo::Pimlo {

void LocalizedImage::Entry::Fields(FieldVisitor& f) { f.Each(NAMED(locale, sprite, width)); }

void LocalizedImage::Fields(FieldVisitor& f) { f.Each(NAMED(image, localizedSprites)); }

// The settings are null when a tool shows a document without the game.
void LocalizedImage::Enabled() { SetLanguage(gameSettings ? gameSettings->Instance().locale : ""); }

void LocalizedImage::SetLanguage(std::string_view locale) {
  if (localizedSprites.empty()) return;
  const auto found = std::find_if(localizedSprites.begin(), localizedSprites.end(),
                                  [&](const Entry& entry) { return entry.locale == locale; });
  const Entry& entry = found == localizedSprites.end() ? localizedSprites.front() : *found;
  image->SetSprite(entry.sprite);
  Object& object = image->Owner();
  object.SetSize({entry.width, object.Size().y});
}

void LocalizedText::Fields(FieldVisitor& f) { f.Each(NAMED(key, richText)); }

void LocalizeTexts(const Object& root, const LocalizationService& localizationService) {
  for (const LocalizedText* each : root.AllBelow<LocalizedText>()) {
    Text* label = each->richText ? each->richText.Get() : each->Owner().Get<Text>();
    if (label && !each->key.empty())
      label->SetText(localizationService.GetText(each->key));
    else
      LogWarning("Please clean up the array with null elements. 'LocalizeTexts' in " + each->Owner().Path());
  }
}

}  // namespace Vexo::Pimlo
