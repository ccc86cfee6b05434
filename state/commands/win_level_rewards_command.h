#pragma once

#include <vector>

#include "app/core/command.h"
#include "state/levels/level.h"
#include "state/player/reward.h"

namespace Vexo::Pimlo {

// WinLevelRewardsCommand chooses the rewards of a win, and ClaimWinRewards gives them to the player.

class CollectibleService;
class IConfigService;
class IRandomGenerator;
class MapStateService;
class RewardBundleService;

// What a win pays.
struct WinRewards {
  std::vector<Reward> levelRewards;  // for the new stars or medals, in their order
  std::vector<Reward> crownRewards;
};

// Decides what a win pays, after MapStateService has recorded it. It claims nothing.
//
// A new star or medal brings what its level names for it, or else a collectible from the level's loot table.
// A new crown brings one of the crown bundles. Whatever is missing in the configuration costs only the reward
// that it belongs to.
class WinLevelRewardsCommand final : public ResultCommand<WinRewards> {
 public:
  void Inject(Injector& i) override {
    i(mapStateService, collectibleService, configService, rewardBundleService, randomGenerator);
  }
  WinLevelRewardsCommand& Init(const MetaProgression& metaProgression, const BaseLevel& baseLevel);

 private:
  WinRewards ExecuteInternal() override;

  // Stars and medals count from 1, in the order in which they were won.
  std::vector<RewardConfig> StarReward(int star) const;
  std::vector<RewardConfig> MedalReward(int medal) const;
  // Draws one collectible. The list is empty when the level has no loot table, or the table has no such
  // rarity.
  std::vector<RewardConfig> DrawLoot(CollectibleRarity rarities) const;
  std::vector<Reward> DrawCrownRewards() const;

  MapStateService* mapStateService = nullptr;
  CollectibleService* collectibleService = nullptr;
  IConfigService* configService = nullptr;
  RewardBundleService* rewardBundleService = nullptr;
  IRandomGenerator* randomGenerator = nullptr;

  MetaProgression progression;
  const BaseLevel* level = nullptr;
};

// Claims what a win pays and stores its crown, within the caller's transaction.
void ClaimWinRewards(const WinRewards& rewards, const MetaProgression& progression, BaseLevel& level);

}  // namespace Vexo::Pimlo
