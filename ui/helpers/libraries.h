#pragma once

#include "app/config/collectible_config.h"
#include "app/config/currency.h"
#include "app/config/map_config.h"
#include "engine/entities/game_terms.h"
#include "platform/draw/forward.h"
#include "ui/helpers/asset_library.h"

// These libraries hold the art that many screens choose by a value. Each is a file in content/libraries/,
// named beside its type.
namespace Vexo::Pimlo {

using CurrencyTypeLibrary = EnumSpriteLibrary<CurrencyType>;          // "currencies"
using BoosterTypeLibrary = EnumSpriteLibrary<Dedoduva::BoosterType>;  // "puzzle/boosters"
using PowerUpTypeLibrary = EnumSpriteLibrary<Dedoduva::PowerUpType>;  // "puzzle/power_ups"

// "rewards/collectible_frames" and "rewards/rarity_colours"
using CollectibleFrameLibrary = EnumSpriteLibrary<CollectibleRarity>;
using CollectibleRarityColorLibrary = EnumLibrary<CollectibleRarity, Colour>;

// The look of popups and banners for one type of level.
struct MapLevelTypeVariation {
  Asset<Sprite> header;
  Asset<TextLook> headerTextMaterial;
  Asset<Sprite> background;  // the paper of the panels
  Asset<Sprite> label;       // names the difficulty; normal levels have none
  // the colours of the background after a win
  Colour backgroundColor, rayColor, backgroundVignetteColor;

  void Fields(FieldVisitor& f);
};
using MapLevelTypeLibrary = EnumLibrary<MapLevelType, MapLevelTypeVariation>;  // "level_types"

}  // namespace Vexo::Pimlo
