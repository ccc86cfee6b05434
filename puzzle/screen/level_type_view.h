#pragma once

#include <vector>

#include "platform/canvas/image.h"
#include "platform/canvas/text.h"
#include "ui/helpers/libraries.h"

namespace Vexo::Pimlo {

class LocalizationService;

// Gives a popup the colours of its level's type, so that a hard level looks hard from its first popup to its
// last.
class LevelTypeView final : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override;
  void Show(MapLevelType type, const LocalizationService& localization);

 private:
  Platform::Asset<MapLevelTypeLibrary> mapLevelTypeLibrary;
  Platform::Handle<Platform::Image> header;
  Platform::Handle<Platform::Text> headerText;
  std::vector<Platform::Handle<Platform::Image>> papers;

  // A popup has all three of these or none. The first holds the others, and is hidden for a normal level.
  Platform::Handle<Platform::Object> difficulty;
  Platform::Handle<Platform::Image> difficultyPanel;
  Platform::Handle<Platform::Text> difficultyLabel;
  // Only the win popup has these three.
  Platform::Handle<Platform::Image> backgroundImage, backgroundRay, backgroundVignette;
};

}  // namespace Vexo::Pimlo
