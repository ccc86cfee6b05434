#pragma once

#include <optional>

#include "app/config/config_set.h"
#include "platform/async/lifetime.h"
#include "platform/content/forward.h"
#include "platform/device/forward.h"
#include "platform/inject/injector.h"

namespace Vexo::Pimlo {

class AppInfo;

// Gives access to the configuration set in use. The set only changes with a restart.
class IConfigService {
 public:
  virtual ~IConfigService() = default;
  virtual Task<> Init() = 0;

  virtual const GameConfig& GetConfig() const = 0;
  // Returns null when there is no such map.
  virtual MapConfig* TryGetMapConfig(std::string_view mapId) = 0;
  // Returns the file name of each catalog for a platform such as "Android".
  virtual CatalogTable GetCatalogsFileNames(std::string_view platform) const = 0;
  // Returns the required and recommended versions of the application. They may come from a newer set, for
  // which this application is too old.
  virtual const Pimlo::PlatformVersionConfig& PlatformVersionConfig() const = 0;
  virtual int ConfigVersion() const = 0;
  // The result is true when a restart would bring a newer set. The player waits for this, so a slow server's
  // answer counts only at the next call.
  virtual Task<bool> HasNewUpdate() = 0;
};

// Uses the set that came with the application, as separate files in content/texts/Configs/.
class ResourcesConfigService : public IConfigService {
 public:
  void Inject(Injector& i) { i(content); }

  Task<> Init() override;
  const GameConfig& GetConfig() const override { return loadedSet.Config(); }
  MapConfig* TryGetMapConfig(std::string_view mapId) override { return loadedSet.FindMapConfig(mapId); }
  CatalogTable GetCatalogsFileNames(std::string_view platform) const override {
    return loadedSet.GetCatalogsFileNames(platform);
  }
  const Pimlo::PlatformVersionConfig& PlatformVersionConfig() const override {
    return loadedSet.GetPlatformVersionConfig();
  }
  int ConfigVersion() const override { return loadedSet.Version(); }
  Task<bool> HasNewUpdate() override { co_return false; }

 protected:
  Content* content = nullptr;
  ConfigSet loadedSet;

 private:
  ConfigSet LoadFromIndividualConfigs() const;
  std::string ReadResource(const std::string& address) const;
  CatalogTable ReadCatalogs(const std::string& platform) const;
};

// Prefers a newer set from the configuration server, once it has been downloaded completely. The server names
// the version in a file beside the set, and writes that file last. A set is only accepted when the two agree.
class RemoteConfigService final : public ResourcesConfigService {
 public:
  static constexpr std::string_view fetchedConfigSetKey = "FetchedConfigSet";

  void Inject(Injector& i) {
    ResourcesConfigService::Inject(i);
    i(container, preferences, appInfo);
  }

  Task<> Init() override;
  const Pimlo::PlatformVersionConfig& PlatformVersionConfig() const override { return platformVersionConfig; }
  Task<bool> HasNewUpdate() override;

 private:
  // A set from the server. It is read only if this application is new enough for it.
  struct FetchedConfigSet {
    Pimlo::PlatformVersionConfig wanted;
    std::optional<ConfigSet> set;
  };

  // Returns the version of the set that is stored on the device, or `none`.
  int TryOverrideWithFetchedConfigSet();
  // Throws when the set can't be used.
  FetchedConfigSet Read(const Json& document) const;
  void Adopt(FetchedConfigSet fetched);
  void ForgetFetchedConfigSet();
  // The result is true when there is no newer set, or when it was downloaded and stored.
  Task<bool> Fetch(double timeout, int tries);
  Task<> LookForNewUpdate();
  Task<int> FetchRemoteConfigSetVersion(double timeout, int tries);
  Task<std::string> Download(std::string address, double timeout, int tries);
  std::string RemoteConfigSetAddress() const;

  Container* container = nullptr;
  Preferences* preferences = nullptr;
  AppInfo* appInfo = nullptr;

  static constexpr int none = -1;
  int bundledVersion = none;
  int fetchedVersion = none;  // kept on the device
  int remoteVersion = none;   // on the server
  Pimlo::PlatformVersionConfig platformVersionConfig;
  bool hasNewUpdate = false;
  Task<> lookingForNewUpdate;
  Lifetime lifetime;
};

}  // namespace Vexo::Pimlo
