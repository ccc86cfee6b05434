#pragma once

#include <memory>
#include <vector>

#include "engine/entities/game_terms.h"
#include "platform/record/family.h"

namespace Vexo::Dedoduva {

// The settings of a booster that was chosen before the level. In JSON, the key "Type" selects the subclass.
struct BoosterConfig {
  virtual ~BoosterConfig() = default;
  virtual BoosterType Type() const = 0;
  virtual void Fields(FieldVisitor& f) = 0;
};

struct PlacementBoosterConfig : BoosterConfig {
  std::vector<BlasterType> blasterTypes;

  BoosterType Type() const override { return BoosterType::Placement; }
  void Fields(FieldVisitor& f) override;
};

// How many kites a smart blaster releases, alone and combined.
struct SmartBoosterConfig : BoosterConfig {
  int singleAmount = 2;
  int combinationAmount = 5;

  BoosterType Type() const override { return BoosterType::Smart; }
  void Fields(FieldVisitor& f) override;
};

struct TurnBoosterConfig : BoosterConfig {
  int amount = 3;
  bool isRestedBonus = false;

  BoosterType Type() const override { return BoosterType::Turns; }
  void Fields(FieldVisitor& f) override;
};

const Family<BoosterConfig>& DescribeFamily(const BoosterConfig*);

// The settings of all boosters, as the game's configuration gives them.
struct BoostersConfig {
  std::vector<BlasterType> placementBoosterConfig;
  SmartBoosterConfig smartBoosterConfig;
  TurnBoosterConfig turnBoosterConfig;
  TurnBoosterConfig restedBonusConfig;

  void Fields(FieldVisitor& f);
};

struct BoosterFactory {
  // Returns the boosters for an attempt, in the order in which they play. A rested player gets one more.
  static std::vector<std::shared_ptr<BoosterConfig>> CreateBoosters(const std::vector<BoosterType>& types,
                                                                    const BoostersConfig& config,
                                                                    bool isRested);
};

}  // namespace Vexo::Dedoduva
