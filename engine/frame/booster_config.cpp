#include "engine/frame/booster_config.h"

#include <algorithm>

#include "platform/base/error.h"

namespace Vexo::Dedoduva {

void PlacementBoosterConfig::Fields(FieldVisitor& f) { f("BlasterTypes", blasterTypes); }

// An amount of 0 has to be written, because an absent amount reads as the usual one.
void SmartBoosterConfig::Fields(FieldVisitor& f) {
  f("SingleAmount", singleAmount, Always());
  f("CombinationAmount", combinationAmount, Always());
}

void TurnBoosterConfig::Fields(FieldVisitor& f) {
  f("Amount", amount, Always());
  f("IsRestedBonus", isRestedBonus);
}

const Family<BoosterConfig>& DescribeFamily(const BoosterConfig*) {
  static const auto family = Family<BoosterConfig>("Type")
                                 .Add<PlacementBoosterConfig>(BoosterType::Placement)
                                 .Add<SmartBoosterConfig>(BoosterType::Smart)
                                 .Add<TurnBoosterConfig>(BoosterType::Turns)
                                 .ForAbsent<PlacementBoosterConfig>();
  return family;
}

void BoostersConfig::Fields(FieldVisitor& f) {
  f("PlacementBoosterConfig", placementBoosterConfig);
  f("SmartBoosterConfig", smartBoosterConfig);
  f("TurnBoosterConfig", turnBoosterConfig);
  f("RestedBonusConfig", restedBonusConfig);
}

static std::shared_ptr<BoosterConfig> CreateBooster(BoosterType type, const BoostersConfig& config) {
  switch (type) {
    case BoosterType::Placement: {
      const auto placement = std::make_shared<PlacementBoosterConfig>();
      placement->blasterTypes = config.placementBoosterConfig;
      return placement;
    }
    case BoosterType::Smart:
      return std::make_shared<SmartBoosterConfig>(config.smartBoosterConfig);
    case BoosterType::Turns:
      return std::make_shared<TurnBoosterConfig>(config.turnBoosterConfig);
    case BoosterType::None:
      break;
  }
  throw OutOfRange("type");
}

static int AnimationOrder(const BoosterConfig& booster) {
  switch (booster.Type()) {
    case BoosterType::Turns:
      return static_cast<const TurnBoosterConfig&>(booster).isRestedBonus ? 0 : 1;
    case BoosterType::Placement:
      return 2;
    default:
      return 3;
  }
}

std::vector<std::shared_ptr<BoosterConfig>> BoosterFactory::CreateBoosters(
    const std::vector<BoosterType>& types, const BoostersConfig& config, bool isRested) {
  std::vector<std::shared_ptr<BoosterConfig>> boosters;
  if (isRested) boosters.push_back(std::make_shared<TurnBoosterConfig>(config.restedBonusConfig));
  for (BoosterType type : types) boosters.push_back(CreateBooster(type, config));
  std::stable_sort(boosters.begin(), boosters.end(),
                   [](const auto& a, const auto& b) { return AnimationOrder(*a) < AnimationOrder(*b); });
  return boosters;
}

}  // namespace Vexo::Dedoduva
