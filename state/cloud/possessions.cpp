#include "state/cloud/possessions.h"

#include <algorithm>

#include "platform/base/digest.h"
#include "state/document/game_state.h"

namespace Vexo::Pimlo {

static void AddMap(Possessions& possessions, const MapState& map) {
  const auto add = [&](const std::string& name, int amount) {
    possessions[map.mapId + "/" + name] += amount;
  };
  for (const std::string& keySight : map.unlockedKeySightIds) add(keySight, 1);
  int number = 0;
  for (const MapLevelState& level : map.generic) {
    const std::string name = "level" + std::to_string(number++);
    for (const StarType star : level.unlockedStars) add(name + "/" + NameOf(star), 1);
    add(name + "/crown", level.isCrownUnlocked);
  }
  number = 0;
  for (const MapLevelState& challenge : map.action)
    add("challenge" + std::to_string(number++), challenge.medals);
}

Possessions PossessionsOf(const GameState& game) {
  Possessions possessions;
  for (const MapState& map : game.maps) AddMap(possessions, map);
  for (const auto& [type, amount] : game.resources.currencies)
    if (type != CurrencyType::Stamina) possessions[NameOf(type)] = amount;
  for (const auto& [type, amount] : game.resources.boosters) possessions["booster/" + NameOf(type)] = amount;
  for (const auto& [type, amount] : game.resources.powerUps) possessions["power-up/" + NameOf(type)] = amount;
  for (const auto& [id, amount] : game.crafting.collectibles) possessions["card/" + id] = amount;
  for (const PurchaseState& purchase : game.shop.history)
    possessions["purchase/" + purchase.id + "/" + purchase.date.Text()]++;
  std::erase_if(possessions, [](const auto& possession) { return possession.second == 0; });
  return possessions;
}

bool HoldsAllOf(const Possessions& all, const Possessions& some) {
  return std::ranges::all_of(some, [&](const auto& possession) {
    const auto found = all.find(possession.first);
    return found != all.end() && found->second >= possession.second;
  });
}

std::string FingerprintOf(const Possessions& possessions) {
  std::string text;
  for (const auto& [name, amount] : possessions) text += name + "=" + std::to_string(amount) + "\n";
  return Sha256(text);
}

// Purchases of older versions have no receipt's number. Their date tells them apart.
static bool IsSame(const PurchaseState& a, const PurchaseState& b) {
  if (!a.transactionId.empty() && !b.transactionId.empty()) return a.transactionId == b.transactionId;
  return a.id == b.id && a.date == b.date;
}

void TakeOverPurchases(GameState& game, const GameState& givenUp,
                       const std::vector<PurchaseState>& leftBehind) {
  std::vector<PurchaseState>& history = game.shop.history;
  for (const PurchaseState& purchase : givenUp.shop.history) {
    const auto isSame = [&](const PurchaseState& other) { return IsSame(purchase, other); };
    if (std::ranges::any_of(history, isSame) || std::ranges::any_of(leftBehind, isSame)) continue;
    history.push_back(purchase);
    history.back().isOwed = true;
  }
}

}  // namespace Vexo::Pimlo
