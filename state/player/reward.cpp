#include "state/player/reward.h"

#include <utility>

#include "app/core/enum_helpers.h"

namespace Vexo::Pimlo {

Reward::Reward(const RewardConfig& config, std::function<void()> executeClaim)
    : type(config.type),
      subType(config.subType),
      amount(config.amount),
      executeClaim(std::make_shared<std::function<void()>>(std::move(executeClaim))) {}

void Reward::Claim() const {
  if (const auto claim = std::exchange(*executeClaim, nullptr)) claim();
}

std::string Reward::ToTextKey() const { return kind ? Pimlo::ToTextKey(kind) : subType; }

std::string Reward::FullType() const { return NameOf(type) + subType; }

void ClaimAll(const std::vector<Reward>& rewards) {
  for (const Reward& reward : rewards) reward.Claim();
}

}  // namespace Vexo::Pimlo
