#include "engine/frame/booster_config.h"

namespace Vexo::Dedoduva {

void PlacementBoosterConfig::Fields(Platform::FieldVisitor& f) { f("BlasterTypes", blasterTypes); }

void SmartBoosterConfig::Fields(Platform::FieldVisitor& f) {
  f("SingleAmount", singleAmount);
  f("CombinationAmount", combinationAmount);
}

void TurnBoosterConfig::Fields(Platform::FieldVisitor& f) {
  f("Amount", amount);
  f("IsRestedBonus", isRestedBonus);
}

const Platform::Family<BoosterConfig>& DescribeFamily(const BoosterConfig*) {
  static const auto family = Platform::Family<BoosterConfig>("Type")
                                 .Add<PlacementBoosterConfig>(BoosterType::Placement)
                                 .Add<SmartBoosterConfig>(BoosterType::Smart)
                                 .Add<TurnBoosterConfig>(BoosterType::Turns)
                                 .ForAbsent<PlacementBoosterConfig>();
  return family;
}

}  // namespace Vexo::Dedoduva
