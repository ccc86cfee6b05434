#include "state/commands/win_level_rewards_command.h"

#include <fmt/format.h>

#include "app/config/config_service.h"
#include "app/config/notes_ab_test.h"
#include "app/core/amounts.h"
#include "app/core/chance.h"
#include "app/core/enum_helpers.h"
#include "app/error/crash_reporting.h"
#include "state/collectibles/collectible_service.h"
#include "state/maps/map_state_service.h"
#include "state/rewards/reward_bundle_service.h"

namespace Vexo::Pimlo {

WinLevelRewardsCommand& WinLevelRewardsCommand::Init(const MetaProgression& metaProgression,
                                                     const BaseLevel& baseLevel) {
  progression = metaProgression;
  level = &baseLevel;
  return *this;
}

WinRewards WinLevelRewardsCommand::ExecuteInternal() {
  std::vector<RewardConfig> configs;
  for (int badge = progression.GetPreviousBadgeAmount() + 1; badge <= level->Badges(); badge++)
    std::ranges::copy(level->AsMapLevel() ? StarReward(badge) : MedalReward(badge),
                      std::back_inserter(configs));

  WinRewards rewards{.levelRewards = rewardBundleService->CreateRewards(configs)};
  if (progression.isCrownJustUnlocked) rewards.crownRewards = DrawCrownRewards();
  return rewards;
}

std::vector<RewardConfig> WinLevelRewardsCommand::StarReward(int star) const {
  if (const RewardConfig* forced = level->config.TryGetForcedBadgeReward(star)) return {*forced};
  return DrawLoot(CollectibleRarity::All);
}

static std::vector<RewardConfig> TwoDifferentPowerUps() {
  std::vector<Dedoduva::PowerUpType> powerUps = GetPositiveValues<Dedoduva::PowerUpType>();
  Shuffle(powerUps);
  return {{RewardType::PowerUp, NameOf(powerUps[0]), 1}, {RewardType::PowerUp, NameOf(powerUps[1]), 1}};
}

// In the A/B test without keys, the rewards that a challenge names are ignored, since keys are among them.
std::vector<RewardConfig> WinLevelRewardsCommand::MedalReward(int medal) const {
  if (IsNotesABTestActive()) {
    if (medal == level->MaxBadges()) return TwoDifferentPowerUps();
  } else if (const RewardConfig* forced = level->config.TryGetForcedBadgeReward(medal)) {
    return {*forced};
  }
  const std::vector<CollectibleRarity>& drops = configService->GetConfig().globalConstants.medalsDrops;
  return DrawLoot(medal <= std::ssize(drops) ? drops[static_cast<std::size_t>(medal - 1)]
                                             : CollectibleRarity::All);
}

std::vector<RewardConfig> WinLevelRewardsCommand::DrawLoot(CollectibleRarity rarities) const {
  const LootTableConfig* table = mapStateService->CurrentMapConfig().FindLootTable(level->config.lootTableId);
  if (!table) return {};

  Amounts<std::string> candidates;
  for (const auto& [id, weight] : table->weights) {
    const CollectibleConfig* collectible = collectibleService->GetCollectibleConfig(id);
    if (collectible && Intersects(collectible->rarity, rarities)) candidates[id] = weight;
  }
  if (const auto id = PickWeightedRandom(candidates, *randomGenerator))
    return {{RewardType::Collectible, *id, 1}};
  CrashlyticsHelper::LogToCrashlytics(
      fmt::format("LootTable '{}' doesn't contain rarity: '{}'", table->id, NameOf(rarities)));
  return {};
}

std::vector<Reward> WinLevelRewardsCommand::DrawCrownRewards() const {
  Amounts<std::string> candidates;
  for (const CrownRewardConfig& entry : configService->GetConfig().crownRewards) {
    if (rewardBundleService->HasBundle(entry.rewardId))
      Increment(candidates, entry.rewardId, entry.weight);
    else
      CrashlyticsHelper::LogToCrashlytics("The crown reward '" + entry.rewardId + "' is no reward bundle");
  }
  const auto bundleId = PickWeightedRandom(candidates, *randomGenerator);
  return bundleId ? rewardBundleService->CreateRewards(*bundleId) : std::vector<Reward>();
}

void ClaimWinRewards(const WinRewards& rewards, const MetaProgression& progression, BaseLevel& level) {
  ClaimAll(rewards.levelRewards);
  ClaimAll(rewards.crownRewards);
  if (progression.isCrownJustUnlocked) level.UnlockCrown();
}

}  // namespace Vexo::Pimlo
