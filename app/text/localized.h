#pragma once

#include <string>
#include <vector>

#include "engine/entities/vocabulary.h"
#include "platform/canvas/image.h"
#include "platform/canvas/text.h"

namespace Vexo::Pimlo {

class GameSettings;
class LocalizationService;

// Shows the picture of the player's language, for lettering that was drawn.
class LocalizedImage final : public Platform::Component {
 public:
  struct Entry {
    std::string locale;
    Platform::Asset<Platform::Sprite> sprite;
    float width = 0;
    void Fields(Platform::FieldVisitor& f);
  };

  void Fields(Platform::FieldVisitor& f) override;
  void Inject(Platform::Injector& i) override { i.Optional(gameSettings); }

  // The first entry stands in for a language that has none.
  void SetLanguage(std::string_view locale);

 private:
  void Enabled() override;

  Platform::Handle<Platform::Image> image;
  std::vector<Entry> localizedSprites;
  GameSettings* gameSettings = nullptr;
};

// A label whose text is only a key; whoever opens its scene fills it.
class LocalizedText final : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override;

  std::string key;
  Platform::Handle<Platform::Text> richText;
};

// Fills every LocalizedText on the object and below it. One without `richText` fills its own object's label.
void LocalizeTexts(const Platform::Object& root, const LocalizationService& localizationService);

namespace DedoduvaLocaHelper {
// The text of a toast that the puzzle engine asks for.
std::string_view GetKey(Dedoduva::LocaWorkaround loca);
}  // namespace DedoduvaLocaHelper

}  // namespace Vexo::Pimlo
