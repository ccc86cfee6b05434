#pragma once

#include "app/config/currency.h"
#include "app/config/map_config.h"
#include "engine/entities/vocabulary.h"
#include "ui/helpers/asset_library.h"

namespace Vexo::Platform {
struct TextLook;
}

// The art that many screens choose by a value. Each library is a file in content/libraries/.
namespace Vexo::Pimlo {

using CurrencyTypeLibrary = EnumSpriteLibrary<CurrencyType>;          // "currencies"
using BoosterTypeLibrary = EnumSpriteLibrary<Dedoduva::BoosterType>;  // "puzzle/boosters"
using PowerUpTypeLibrary = EnumSpriteLibrary<Dedoduva::PowerUpType>;  // "puzzle/power_ups"

// How popups and banners are dressed for one type of level.
struct MapLevelTypeVariation {
  Platform::Asset<Platform::Sprite> header;
  Platform::Asset<Platform::TextLook> headerTextMaterial;
  Platform::Asset<Platform::Sprite> background;  // the paper of the panels
  Platform::Asset<Platform::Sprite> label;       // names the difficulty; normal levels have none
  Platform::Colour backgroundColor, rayColor, backgroundVignetteColor;  // behind a win

  void Fields(Platform::FieldVisitor& f);
};
using MapLevelTypeLibrary = EnumLibrary<MapLevelType, MapLevelTypeVariation>;  // "level_types"

}  // namespace Vexo::Pimlo
