#pragma once

#include <vector>

#include "platform/canvas/image.h"
#include "platform/canvas/text.h"
#include "ui/helpers/libraries.h"

namespace Vexo::Pimlo {

class LocalizationService;

// Gives a popup the colours of its level's type, so that a hard level looks hard from its first popup to its
// last.
class LevelTypeView final : public Component {
 public:
  void Fields(FieldVisitor& f) override;
  void Show(MapLevelType type, const LocalizationService& localization);

 private:
  Asset<MapLevelTypeLibrary> mapLevelTypeLibrary;
  Handle<Image> header;
  Handle<Text> headerText;
  std::vector<Handle<Image>> papers;

  // A popup has all three of these or none. The first holds the others, and is hidden for a normal level.
  Handle<Object> difficulty;
  Handle<Image> difficultyPanel;
  Handle<Text> difficultyLabel;
  // Only the win popup has these three.
  Handle<Image> backgroundImage, backgroundRay, backgroundVignette;
};

}  // namespace Vexo::Pimlo
