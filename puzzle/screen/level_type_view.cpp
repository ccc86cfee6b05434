#include "puzzle/screen/level_type_view.h"

#include "app/text/localization_service.h"

namespace Vexo::Pimlo {

void LevelTypeView::Fields(FieldVisitor& f) {
  f.Each(NAMED(mapLevelTypeLibrary, header, headerText, papers, difficulty, difficultyPanel, difficultyLabel,
               backgroundImage, backgroundRay, backgroundVignette));
}

void LevelTypeView::Show(MapLevelType type, const LocalizationService& localization) {
  const MapLevelTypeVariation& variation = mapLevelTypeLibrary->GetValue(type);
  header->SetSprite(variation.header);
  headerText->SetLook(variation.headerTextMaterial);
  for (const Handle<Image>& paper : papers) paper->SetSprite(variation.background);

  if (difficulty) {
    difficulty->SetActive(static_cast<bool>(variation.label));
    difficultyPanel->SetSprite(variation.label);
    difficultyLabel->SetLook(variation.headerTextMaterial);
    difficultyLabel->SetText(type == MapLevelType::Normal ? ""
                                                          : localization.GetText("MapLevel_" + NameOf(type)));
  }
  if (backgroundImage) {
    backgroundImage->SetColour(variation.backgroundColor);
    backgroundRay->SetColour(variation.rayColor);
    backgroundVignette->SetColour(variation.backgroundVignetteColor);
  }
}

}  // namespace Vexo::Pimlo
