#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "app/config/reward_config.h"

namespace Vexo::Pimlo {

// ShopConfig is the shop's catalogue, as it is kept in the database. The other records here are its parts.

// Units and unit offers are small tiles with one item. Bundles and offers are large ones with several.
ENUMERATION(ShopCategory, ByName | Tolerant, Unit = 0, Bundle = 1, Offer = 2, UnitOffer = 3);
ENUMERATION(ContextSensitiveOfferType, ByName, None = 0, ReachLevel = 1);

// Something that is sold for money. Only the store knows its price.
struct ProductConfig {
  std::string id;  // It is also the store's id of the product, and the text key of its name.
  bool isAvailable = false;
  bool isShopfront = false;  // It may be among the few that the shop shows first.
  ShopCategory category = ShopCategory::Unit;
  std::vector<RewardConfig> items;
  int limit = 0;        // how often a player may buy it; 0 or less means no limit
  std::string assetId;  // its pictures' name in the libraries shop/bundles and shop/units
  float bonus = 0;      // in percent

  void Fields(FieldVisitor& f);
};

// The gifts, of which the player may take one every day.
struct LoginBonusConfig {
  int startHour = 0;  // A new day begins at this local hour, from 0 to 24.
  std::vector<RewardConfig> rewards;

  void Fields(FieldVisitor& f);
};

// An offer that puts a product on sale for a while when the player reaches a certain level.
struct ContextSensitiveOfferConfig {
  std::string id;
  ContextSensitiveOfferType type = ContextSensitiveOfferType::None;
  int minLevelNumber = 0;  // Only this very level opens the offer, and no level of the introduction does.
  std::string productId;
  int duration = 0;  // in hours
  int amount = 0;    // how often the product can be bought in that time

  void Fields(FieldVisitor& f);
};

// A picture on the theme server that takes the place of a built-in one.
struct ShopAsset {
  std::string id;          // the key that the screens ask for, such as "shop_bg"
  std::string overrideId;  // the file's name, if that is not the key
  std::string crc;         // any text that changes with the picture

  void Fields(FieldVisitor& f);
};

struct ShopTheme {
  std::string name;  // its folder on the theme server
  std::vector<ShopAsset> overrides;

  void Fields(FieldVisitor& f);
};

// A default ShopConfig is the empty catalogue.
struct ShopConfig {
  std::vector<ProductConfig> shop;
  LoginBonusConfig loginBonus;
  std::vector<ContextSensitiveOfferConfig> contextSensitiveOffers;
  ShopTheme theme;
  bool showFullShop = false;  // The shop opens with all its products, instead of its front.

  // Tells whether the catalogue has anything to sell or to give.
  bool IsValid() const;
  // Returns null when there is no such product.
  const ProductConfig* FindProduct(std::string_view id) const;
  // Removes the records that the game cannot use, and returns a line about each. Of two with one id the first
  // stays.
  std::vector<std::string> DropBadRecords();

  void Fields(FieldVisitor& f);
};

// Tells whether this version of the game knows the reward, and whether the player gets something with it.
bool CanBeGiven(const RewardConfig& reward);

}  // namespace Vexo::Pimlo
