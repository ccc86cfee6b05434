#pragma once

#include <string>
#include <vector>

#include "platform/canvas/image.h"
#include "platform/canvas/text.h"

namespace Vexo::Pimlo {

// LocalizedText and LocalizedImage are components that let a document show text in the player's language.

class GameSettings;
class LocalizationService;

// Shows the picture for the player's language. It is for lettering that is part of a sprite.
class LocalizedImage final : public Component {
 public:
  struct Entry {
    std::string locale;
    Asset<Sprite> sprite;
    float width = 0;
    void Fields(FieldVisitor& f);
  };

  void Fields(FieldVisitor& f) override;
  void Inject(Injector& i) override { i.Optional(gameSettings); }

  // A language without an entry gets the first one.
  void SetLanguage(std::string_view locale);

 private:
  void Enabled() override;

  Handle<Image> image;
  std::vector<Entry> localizedSprites;
  GameSettings* gameSettings = nullptr;
};

// Holds the key of a label's text. The scene's controller fills the label in by calling LocalizeTexts.
class LocalizedText final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  std::string key;
  Handle<Text> richText;
};

// Fills every LocalizedText on the object and below it. One without `richText` fills its own object's label.
void LocalizeTexts(const Object& root, const LocalizationService& localizationService);

}  // namespace Vexo::Pimlo
