#pragma once

#include <string>
#include <string_view>

#include "platform/async/lifetime.h"
#include "platform/base/enumeration.h"
#include "platform/inject/injector.h"
#include "platform/services/forward.h"

namespace Vexo::Pimlo {

// ISegmentationService tells which A/B tests and segments the player belongs to. ABTestFeature asks it for
// one test.

class AppInfo;
class IConfigService;
class IConnectivityService;
class ICustomerSupportService;
struct ABTestConfig;

// A group of players that the backend has found to be alike. Its name is also that of the remote parameter.
ENUMERATION(Segment, Plain, Spend, Churn);

// Fetched values only count from the next start on, so nobody changes groups while playing.
class ISegmentationService {
 public:
  virtual ~ISegmentationService() = default;
  virtual Task<> Init() = 0;
  virtual Task<> FetchConfigs() = 0;
  virtual Task<> ActivateFetchedConfigs() = 0;

  // Identifies this installation. It is empty until it is known.
  virtual const std::string& InstanceIdToken() const = 0;
  // Returns an empty text when the player takes no part in the test.
  virtual std::string GetABGroup(std::string_view testId) const = 0;
  virtual bool IsABTestActive(std::string_view testId) const = 0;
  virtual bool IsSegment(Segment segment) const = 0;
};

class FirebaseSegmentationService final : public ISegmentationService {
 public:
  void Inject(Injector& i) {
    i(remoteConfig, installation, appInfo, configService, connectivityService, customerSupportService);
  }

  Task<> Init() override;
  Task<> FetchConfigs() override;
  Task<> ActivateFetchedConfigs() override;
  const std::string& InstanceIdToken() const override { return instanceIdToken; }
  std::string GetABGroup(std::string_view testId) const override;
  bool IsABTestActive(std::string_view testId) const override { return !GetABGroup(testId).empty(); }
  bool IsSegment(Segment segment) const override;

 private:
  Task<> FetchInstanceIdToken();
  void TellCustomerSupport() const;

  RemoteConfig* remoteConfig = nullptr;
  Installation* installation = nullptr;
  AppInfo* appInfo = nullptr;
  IConfigService* configService = nullptr;
  IConnectivityService* connectivityService = nullptr;
  ICustomerSupportService* customerSupportService = nullptr;
  std::string instanceIdToken;
  Lifetime lifetime;
};

// The base of a feature that only some players have while it is tested. The test's id is the name of the
// subclass.
class ABTestFeature {
 public:
  virtual ~ABTestFeature() = default;
  virtual void Inject(Injector& i) { i(configService, segmentationService); }

  const std::string& ABTestId() const;
  bool IsFeatureActive() const;

 private:
  IConfigService* configService = nullptr;
  ISegmentationService* segmentationService = nullptr;
};

}  // namespace Vexo::Pimlo
