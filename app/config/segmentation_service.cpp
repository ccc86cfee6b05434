#include "app/config/segmentation_service.h"

#include <algorithm>

#include "app/config/app_info.h"
#include "app/config/config_service.h"
#include "app/life/connectivity_service.h"
#include "app/support/customer_support_service.h"
#include "platform/base/log.h"
#include "platform/services/in_time.h"
#include "platform/services/remote_config.h"

namespace Vexo::Pimlo {

static constexpr float patience = 3;  // in seconds, for each answer

Task<> FirebaseSegmentationService::Init() {
  if (appInfo->IsDebugMode()) co_await remoteConfig->SetMinimumInterval(0);
  lifetime.Run(FetchInstanceIdToken());  // Only customer support wants it, so nobody waits.
  co_await FetchConfigs();
}

Task<> FirebaseSegmentationService::FetchConfigs() {
  if (!connectivityService->IsOnline()) co_return;
  try {
    co_await InTime(remoteConfig->Fetch(), patience);
  } catch (const std::exception& error) {
    LogWarning(std::string("Couldn't fetch tests and segments: ") + error.what());
  }
}

Task<> FirebaseSegmentationService::FetchInstanceIdToken() {
  try {
    instanceIdToken = co_await installation->Token();
  } catch (const std::exception& error) {
    LogWarning(std::string("This installation has no token: ") + error.what());
    co_return;
  }
  customerSupportService->SetMetaData({{CustomerSupportConstants::InstanceId, instanceIdToken}});
}

Task<> FirebaseSegmentationService::ActivateFetchedConfigs() {
  RemoteValues defaults;
  for (const ABTestConfig& test : configService->GetConfig().abTests) defaults.emplace(test.id, "0");
  for (const EnumMember& segment : TableOf<Segment>().Members()) defaults.emplace(segment.name, "false");
  co_await remoteConfig->SetDefaults(defaults);
  try {
    // A late answer must not move the player to another group in the middle of the game.
    Lifetime waiting;
    co_await InTime(waiting.Own(remoteConfig->FetchAndActivate()), patience);
  } catch (const std::exception& error) {
    LogWarning(std::string("Tests and segments stay as they were: ") + error.what());
  }
  TellCustomerSupport();
}

void FirebaseSegmentationService::TellCustomerSupport() const {
  std::vector<std::pair<std::string_view, Json>> entries;
  for (const ABTestConfig& test : configService->GetConfig().abTests)
    entries.emplace_back(test.id, GetABGroup(test.id));
  for (const EnumMember& segment : TableOf<Segment>().Members())
    entries.emplace_back(segment.name, IsSegment(static_cast<Segment>(segment.value)));
  customerSupportService->SetMetaData(std::move(entries));
}

std::string FirebaseSegmentationService::GetABGroup(std::string_view testId) const {
  std::string group = remoteConfig->Text(std::string(testId));
  return group == "0" ? std::string() : group;
}

bool FirebaseSegmentationService::IsSegment(Segment segment) const {
  return remoteConfig->Flag(NameOf(segment));
}

const std::string& ABTestFeature::ABTestId() const { return TypeName(typeid(*this)); }

bool ABTestFeature::IsFeatureActive() const {
  const std::vector<ABTestConfig>& tests = configService->GetConfig().abTests;
  const auto test = std::find_if(tests.begin(), tests.end(),
                                 [this](const ABTestConfig& each) { return each.id == ABTestId(); });
  if (test == tests.end()) return false;
  return test->active || segmentationService->IsABTestActive(ABTestId());
}

}  // namespace Vexo::Pimlo
