/*
 * Ties the keys of collectibles, loot tables and recipes in the configuration document to their
 * members, with one Fields method for each record.
 */
#include "app/config/collectible_config.h"

#include "platform/record/fields.h"

namespace Vexo::Pimlo {

void CollectibleConfig::Fields(FieldVisitor& f) {
  f("Id", id);
  f("AlbumId", albumId);
  f("Rarity", rarity);
}

void LootTableConfig::Fields(FieldVisitor& f) {
  f("Id", id);
  f("Weights", weights);
}

void RecipeConfig::Fields(FieldVisitor& f) {
  f("Id", id);
  f("Reward", reward);
  f("Ingredients", ingredients);
  f("Limit", limit);
}

}  // namespace Vexo::Pimlo
