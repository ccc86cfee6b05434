#pragma once

#include <vector>

#include "app/config/collectible_config.h"
#include "app/config/currency.h"
#include "engine/entities/game_terms.h"
#include "ui/helpers/libraries.h"

namespace Vexo::Pimlo {

class Reward;

// Finds the pictures of rewards. They are authored in content/libraries/rewards/assets.json.
class RewardAssetLibrary {
 public:
  using Picture = Asset<Sprite>;

  // Returns the large picture of a currency, booster or power-up. Coins are a pile that grows with their
  // amount, and keys have none. Collectibles are an error: their pictures are in their albums.
  Picture GetSprite(const RewardConfig& config) const;
  // Returns the plain icon, whatever the amount. Collectibles have none.
  Picture GetSprite(const Reward& reward) const;
  Picture GetFrame(CollectibleRarity rarity) const { return collectibleFrameLibrary->GetValue(rarity); }

  void Fields(FieldVisitor& f);

 private:
  Picture GetCoinPile(int amount) const;

  Asset<CurrencyTypeLibrary> currencyTypeLibrary;
  Asset<BoosterTypeLibrary> boosterTypeLibrary;
  Asset<PowerUpTypeLibrary> powerUpTypeLibrary;
  Asset<CollectibleFrameLibrary> collectibleFrameLibrary;
  SpriteLibrary coinsLibrary;     // "reward_coins_1" is the smallest pile.
  std::vector<int> coinsAmounts;  // From each of these rising amounts on, the next pile is shown.
};

}  // namespace Vexo::Pimlo
