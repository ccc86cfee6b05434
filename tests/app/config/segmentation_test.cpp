#include <gtest/gtest.h>

#include "app/config/app_info.h"
#include "app/config/config_service.h"
#include "app/config/segmentation_service.h"
#include "app/life/connectivity_service.h"
#include "app/support/customer_support_service.h"
#include "platform/headless/headless.h"
#include "platform/services/support_desk.h"
#include "tests/support/await.h"

namespace Vexo::Pimlo {

// Two tests with entries in the configuration, and one that was forgotten there.
struct LivesSystem : ABTestFeature {};
struct ForEverybody : ABTestFeature {};
struct Forgotten : ABTestFeature {};

struct TestedConfigService final : ResourcesConfigService {
  TestedConfigService() {
    GameConfig config;
    config.abTests = {{.id = "LivesSystem"}, {.id = "ForEverybody", .active = true}, {.id = "LivesSystem"}};
    loadedSet = ConfigSet(1, {}, std::move(config), {}, {});
  }
};

class SegmentationTest : public testing::Test {
 protected:
  SegmentationTest() {
    container.Bind<AppInfo>();
    container.Bind<IConnectivityService>().To<FirebaseConnectivityService>();
    container.Bind<ICustomerSupportService>().To<HelpshiftCustomerSupportService>();
    container.Bind<IConfigService>().To<TestedConfigService>();
    container.Get<ICustomerSupportService>()->Init(false);
  }

  // As at the beginning of a run.
  void Start() {
    container.Bind<ISegmentationService>().To<FirebaseSegmentationService>();
    segmentation = container.Get<ISegmentationService>();
    Await(app, segmentation->Init());
    Await(app, segmentation->ActivateFetchedConfigs());
  }
  template <class Feature>
  bool IsActive() {
    return container.Create<Feature>()->IsFeatureActive();
  }

  Headless app;
  Container& container = Run::Current().Get<Container>();
  ISegmentationService* segmentation = nullptr;
};

TEST_F(SegmentationTest, NobodyChangesGroupsWhilePlaying) {
  app.services.remoteConfig.SetOnServer({{"LivesSystem", "B"}, {"Forgotten", "B"}, {"Churn", "true"}});
  Start();
  EXPECT_EQ(segmentation->GetABGroup("LivesSystem"), "B");
  EXPECT_TRUE(segmentation->IsSegment(Segment::Churn));
  EXPECT_FALSE(segmentation->IsSegment(Segment::Spend));
  EXPECT_TRUE(IsActive<LivesSystem>());
  EXPECT_FALSE(IsActive<Forgotten>());

  app.services.remoteConfig.SetOnServer({{"LivesSystem", "0"}});
  Await(app, segmentation->FetchConfigs());
  EXPECT_TRUE(segmentation->IsABTestActive("LivesSystem"));
  Start();
  EXPECT_FALSE(segmentation->IsABTestActive("LivesSystem"));
  EXPECT_FALSE(IsActive<LivesSystem>());
  EXPECT_TRUE(IsActive<ForEverybody>());
  EXPECT_FALSE(segmentation->IsABTestActive("ForEverybody"));
}

TEST_F(SegmentationTest, AFailedFetchLeavesEverybodyOutside) {
  for (int i = 0; i < 2; i++)
    app.services.remoteConfig.fetch.Script({.error = std::make_exception_ptr(NetworkError("No answer"))});
  Start();
  EXPECT_FALSE(segmentation->IsABTestActive("LivesSystem"));
  EXPECT_FALSE(segmentation->IsSegment(Segment::Spend));
}

TEST_F(SegmentationTest, ASilentServerCostsSixSecondsAndChangesNothingLater) {
  app.services.installation.token.Script({.isSilent = true});
  app.services.remoteConfig.fetch.Script({.isSilent = true});
  app.services.remoteConfig.fetch.Script({.result = RemoteValues{{"LivesSystem", "B"}}, .delay = 10});
  const double start = app.clock.RealTime();
  Start();
  EXPECT_NEAR(app.clock.RealTime() - start, 6, 0.2);
  app.Run(10);
  EXPECT_FALSE(segmentation->IsABTestActive("LivesSystem"));
}

TEST_F(SegmentationTest, CustomerSupportSeesTheGroups) {
  app.services.remoteConfig.SetOnServer({{"LivesSystem", "B"}, {"Spend", "true"}});
  Start();
  container.Get<ICustomerSupportService>()->ShowConversation();
  const Json* sent = app.services.supportDesk.LastSent().Find("Metadata");
  ASSERT_NE(sent, nullptr) << app.services.supportDesk.LastSent().Text();
  EXPECT_EQ(*sent->Find("LivesSystem"), Json("B"));
  EXPECT_EQ(*sent->Find("Spend"), Json(true));
  EXPECT_EQ(*sent->Find("Churn"), Json(false));
  EXPECT_EQ(*sent->Find("instance-id"), Json(segmentation->InstanceIdToken()));
}

}  // namespace Vexo::Pimlo
