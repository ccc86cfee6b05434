#include "state/rewards/reward_asset_library.h"

#include <algorithm>

#include "platform/base/error.h"
#include "state/player/reward.h"

namespace Vexo::Pimlo {

using Dedoduva::BoosterType;
using Dedoduva::PowerUpType;

RewardAssetLibrary::Picture RewardAssetLibrary::GetSprite(const RewardConfig& config) const {
  if (config.type == RewardType::Booster)
    return boosterTypeLibrary->GetValue(config.SubTypeAs<BoosterType>());
  if (config.type == RewardType::PowerUp)
    return powerUpTypeLibrary->GetValue(config.SubTypeAs<PowerUpType>());
  if (config.type != RewardType::Currency) throw OutOfRange("Type");

  const auto currency = config.SubTypeAs<CurrencyType>();
  if (currency == CurrencyType::Keys) return {};
  return currency == CurrencyType::Coins ? GetCoinPile(config.amount)
                                         : currencyTypeLibrary->GetValue(currency);
}

RewardAssetLibrary::Picture RewardAssetLibrary::GetSprite(const Reward& reward) const {
  if (const auto currency = reward.kind.As<CurrencyType>()) return currencyTypeLibrary->GetValue(*currency);
  if (const auto booster = reward.kind.As<BoosterType>()) return boosterTypeLibrary->GetValue(*booster);
  if (const auto powerUp = reward.kind.As<PowerUpType>()) return powerUpTypeLibrary->GetValue(*powerUp);
  return {};
}

RewardAssetLibrary::Picture RewardAssetLibrary::GetCoinPile(int amount) const {
  const auto reached = std::ranges::upper_bound(coinsAmounts, amount) - coinsAmounts.begin();
  const Picture* pile = coinsLibrary.GetValue("reward_coins_" + std::to_string(reached + 1));
  return pile ? *pile : Picture();
}

void RewardAssetLibrary::Fields(FieldVisitor& f) {
  f.Each(NAMED(currencyTypeLibrary, boosterTypeLibrary, powerUpTypeLibrary, collectibleFrameLibrary,
               coinsLibrary, coinsAmounts));
}

}  // namespace Vexo::Pimlo
