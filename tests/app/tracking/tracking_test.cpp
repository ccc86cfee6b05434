/*
 * Sends events through a whole headless game and compares what the analytics and attribution
 * services received. The phone's region is fixed before the game starts, because it decides how
 * decimals are written in the log and in the revenue.
 */
#include <gtest/gtest.h>

#include "app/config/app_info.h"
#include "app/config/config_service.h"
#include "app/tracking/attribution_service.h"
#include "app/tracking/download_tracking.h"
#include "tests/support/game.h"

namespace Vexo::Pimlo {

static HeadlessSetup InRegion(std::string region) {
  HeadlessSetup setup;
  setup.phone.region = std::move(region);
  return setup;
}

// Holds one parameter of each kind under test: text, truth value, fraction and enumeration.
class SampleEvent final : public TrackingCommand {
 public:
  void Init() {
    SetEventId("sample");
    AddTrackingParameter("text", "words");
    AddTrackingParameter("flag", true);
    AddTrackingParameter("share", 0.25f);
    AddTrackingParameter("kind", BuildEnvironment::Staging);
  }
};

TEST(Tracking, AnEventKeepsTheOrderAndKindOfItsParameters) {
  Game game(InRegion("DE"));
  auto& tracking = *game.Get<TrackingService>();
  const std::string version = std::to_string(game.Get<IConfigService>()->ConfigVersion());
  const auto logged = [&] {
    // The log writes the fraction with the German comma, while the event sent keeps the number
    // 0.25. In both, shared parameters come first, the flag becomes 1 and the config version ends
    // the list.
    return std::ranges::count(game.app.log.Lines(LogKind::Log),
                              "[Tracking] Event: sample -> (see below)\n\tshared: 7\n\ttext: words\n\tflag: 1"
                              "\n\tshare: 0,25\n\tkind: Staging\n\tconfig_version: " +
                                  version);
  };
  tracking.AddSharedParameters({{"shared", 7}});
  game.Get<AppInfo>()->SetDebugMode(false);
  tracking.Send<SampleEvent>();
  EXPECT_EQ(game.app.services.analytics.Events("sample").at(0).parameters.Text(),
            R"({"shared":7,"text":"words","flag":1,"share":0.25,"kind":"Staging","config_version":)" +
                version + "}");
  EXPECT_EQ(logged(), 0);

  game.Get<AppInfo>()->SetDebugMode(true);
  tracking.Send<SampleEvent>();
  EXPECT_EQ(logged(), 1);
}

TEST(Tracking, AHugeDownloadIsNotReportedAsNegative) {
  Game game;
  // Three billion doesn't fit into a signed 32-bit number, so the size is held at its maximum,
  // 2'147'483'647, instead of wrapping below zero.
  game.Get<TrackingService>()->Send<DownloadRemoteContentTrackingCommand>(1.5f, "maps", 3'000'000'000u);
  EXPECT_EQ(game.app.services.analytics.Events("remote_download").at(0)["size"], Json(2'147'483'647));
}

TEST(Attribution, RevenueIsWrittenAsTheDevicesRegionDoes) {
  for (const auto& [region, revenue] : {std::pair("US", "4.99"), std::pair("FR", "4,99")}) {
    Game game(InRegion(region));
    game.Get<IAttributionService>()->TrackInAppPurchase("coins_bag", 4.99, "EUR");
    EXPECT_EQ(game.app.services.attribution.Events("af_purchase").at(0)["af_revenue"], Json(revenue));
  }
}

}  // namespace Vexo::Pimlo
