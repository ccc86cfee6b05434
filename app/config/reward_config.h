#pragma once

#include <string>
#include <vector>

#include "platform/base/enumeration.h"
#include "platform/record/forward.h"

namespace Vexo::Pimlo {

// A RewardConfig describes something that the player can be given. The other records here group rewards.

ENUMERATION(RewardType, ByName | Tolerant, None = 0, Currency = 1, Booster = 2, PowerUp = 3, Collectible = 4,
            RandomCollectible = 5);

// RewardBundleService makes the actual rewards from this record.
struct RewardConfig {
  RewardType type = RewardType::None;
  // The name of a currency, booster or power-up, the id of a collectible, or the rarity of a random one.
  std::string subType;
  int amount = 0;

  // Reads `subType` as a currency, booster or power-up, ignoring case. An unknown name gives the value 0.
  template <Enumeration Kind>
  Kind SubTypeAs() const {
    return ValueOf<Kind>(subType).value_or(Kind{});
  }

  bool operator==(const RewardConfig&) const = default;
  void Fields(FieldVisitor& f);
};

// Rewards that are given together. Pursuits, crowns and advertisements name a bundle by its id.
struct RewardBundleConfig {
  std::string id;
  std::vector<RewardConfig> rewards;

  void Fields(FieldVisitor& f);
};

// A bundle that a crown may bring, and its chance among the others.
struct CrownRewardConfig {
  std::string rewardId;
  int weight = 0;

  void Fields(FieldVisitor& f);
};

}  // namespace Vexo::Pimlo
