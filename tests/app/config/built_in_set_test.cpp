#include <gtest/gtest.h>

#include "app/config/album_config_service.h"
#include "app/config/app_info.h"
#include "app/config/config_service.h"
#include "platform/content/content.h"
#include "platform/headless/headless.h"

namespace Vexo::Pimlo {

using namespace Platform;

// What the game comes with: a name without a thing would only show on the way to it.
TEST(BuiltInSet, NamesOnlyWhatExists) {
  Headless app;
  Container& container = Run::Current().Get<Container>();
  container.Bind<AppInfo>();
  container.Bind<IConfigService>().To<ResourcesConfigService>();
  auto* config = container.Get<IConfigService>();
  config->Init().Take();
  const auto albums = container.Create<AlbumConfigService>();
  albums->Init();

  EXPECT_EQ(albums->FirstAvailableMapConfig().id, "000_vnq_tutorial") << "where an empty saved game begins";
  std::size_t listed = 0;
  std::vector<std::string> catalogs{"Localization", "global_collectibles"};
  for (const AlbumConfig& album : config->GetConfig().albums) {
    listed += album.maps.size();
    catalogs.push_back(album.id + "_collectibles");
  }
  EXPECT_EQ(albums->GetAvailableMapConfigs().size(), listed);
  for (const MapConfig* map : albums->GetAvailableMapConfigs()) {
    catalogs.push_back(map->id);
    EXPECT_FALSE(map->levels.empty()) << map->id;
    for (const MapLevelConfig& level : map->levels) {
      // A challenge has a file for each medal.
      const int files = level.IsGeneric() ? 1 : map->isIntro ? 3 : 5;
      for (int medal = 0; medal < files; medal++) {
        const std::string id = level.levelId + (level.IsGeneric() ? "" : "_" + std::to_string(medal));
        EXPECT_TRUE(app.content.Exists(id)) << id;
      }
    }
  }
  const CatalogTable names = config->GetCatalogsFileNames("Android");
  for (const std::string& catalog : catalogs) EXPECT_TRUE(names.Has(catalog)) << catalog;
  EXPECT_TRUE(container.Get<AppInfo>()->IsCompatible(config->PlatformVersionConfig()));
}

// A wrong id costs the player a reward, and perhaps only once in a hundred wins.
TEST(BuiltInSet, GivesOnlyWhatExists) {
  Headless app;
  const auto configService = Run::Current().Get<Container>().Create<ResourcesConfigService>();
  configService->Init().Take();
  const GameConfig& config = configService->GetConfig();
  const auto expectCard = [&](const std::string& id) {
    EXPECT_EQ(std::ranges::count(config.collectibles, id, &CollectibleConfig::id), 1) << id;
  };
  const auto expectBundle = [&](const std::string& id) {
    EXPECT_EQ(std::ranges::count(config.rewardBundles, id, &RewardBundleConfig::id), 1) << id;
  };
  const auto expectReward = [&](const RewardConfig& reward) {
    if (reward.type == RewardType::Collectible) return expectCard(reward.subType);
    const bool isKnown =
        (reward.type == RewardType::Currency && ValueOf<CurrencyType>(reward.subType)) ||
        (reward.type == RewardType::Booster && ValueOf<Dedoduva::BoosterType>(reward.subType)) ||
        (reward.type == RewardType::PowerUp && ValueOf<Dedoduva::PowerUpType>(reward.subType)) ||
        (reward.type == RewardType::RandomCollectible && ValueOf<CollectibleRarity>(reward.subType));
    EXPECT_TRUE(isKnown && reward.amount > 0) << WriteJson(reward);
  };

  for (const CollectibleConfig& card : config.collectibles)
    EXPECT_TRUE(app.content.Exists("cards/" + card.id)) << card.id;
  for (const RewardBundleConfig& bundle : config.rewardBundles)
    std::ranges::for_each(bundle.rewards, expectReward);
  std::ranges::for_each(config.dailyPursuits.rewardIds, expectBundle);
  std::ranges::for_each(config.crownRewards, expectBundle, &CrownRewardConfig::rewardId);
  expectBundle(config.updateNote.rewardId);
  for (const RewardedAdConfig& ad : config.rewardedAds) {
    if (ad.type == RewardedAdType::Standard && !ad.rewardId.empty()) expectBundle(ad.rewardId);
    for (const std::string& step : ad.rewardVariationAmounts)
      for (std::string_view ending : Split(step, '#')) expectBundle(ad.rewardId + std::string(ending));
  }

  for (const std::string& address : app.content.BuiltInTexts("Configs/Maps")) {
    SCOPED_TRACE(address);
    const auto map = ReadJson<MapConfig>(*app.content.BuiltInText(address));
    EXPECT_EQ(std::ssize(map.keySights), std::ssize(map.levels) - map.CountGenericLevels())
        << "a challenge each";
    std::ranges::for_each(map.rewards, expectReward);
    for (const KeySightConfig& keySight : map.keySights)
      std::ranges::for_each(keySight.rewards, expectReward);
    for (const LootTableConfig& table : map.lootTables)
      for (const auto& [id, weight] : table.weights) expectCard(id);
    for (const RecipeConfig& recipe : map.recipes) {
      expectReward(recipe.reward);
      for (const auto& [id, count] : recipe.ingredients) expectCard(id);
    }
    for (const MapLevelConfig& level : map.levels) {
      EXPECT_TRUE(map.FindLootTable(level.lootTableId)) << level.levelId;
      for (const RewardConfig& reward : level.badgeRewards)
        if (reward != RewardConfig()) expectReward(reward);
    }
  }
  EXPECT_TRUE(app.services.crashReports.Reports().empty()) << "something was left out";
}

}  // namespace Vexo::Pimlo
