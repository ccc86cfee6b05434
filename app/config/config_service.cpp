#include "app/config/config_service.h"

#include <fmt/format.h>

#include <algorithm>

#include "app/config/app_info.h"
#include "app/config/download_command.h"
#include "app/content/content_configuration.h"
#include "app/error/crash_reporting.h"
#include "platform/base/log.h"
#include "platform/base/text.h"
#include "platform/content/content.h"
#include "platform/device/preferences.h"

namespace Vexo::Pimlo {

static int ReadVersion(std::string_view text) {
  const std::optional<std::int64_t> version = ParseWhole(Trim(text));
  if (!version || !std::in_range<int>(*version))
    throw Error("\"" + std::string(text.substr(0, 40)) + "\" is no version of a configuration set");
  return static_cast<int>(*version);
}

Task<> ResourcesConfigService::Init() {
  loadedSet = LoadFromIndividualConfigs();
  co_return;
}

ConfigSet ResourcesConfigService::LoadFromIndividualConfigs() const {
  std::vector<MapConfig> maps;
  for (const std::string& address : content->BuiltInTexts("Configs/Maps"))
    maps.push_back(ReadJson<MapConfig>(ReadResource(address), address));
  CatalogTables catalogs;
  for (const std::string platform : {"android", "ios"}) catalogs[platform] = ReadCatalogs(platform);
  return {ReadVersion(ReadResource("Configs/config_version")),
          ReadJson<GameVersionConfig>(ReadResource("Configs/game_version_config"), "game_version_config"),
          ReadJson<GameConfig>(ReadResource("Configs/game_config"), "game_config"), std::move(maps),
          std::move(catalogs)};
}

CatalogTable ResourcesConfigService::ReadCatalogs(const std::string& platform) const {
  const std::string address = "Configs/catalogs_" + platform;
  return ReadJson<CatalogTable>(ReadResource(address), address);
}

std::string ResourcesConfigService::ReadResource(const std::string& address) const {
  if (const auto text = content->BuiltInText(address)) return *text;
  throw NotFound("The application came without \"" + address + "\"");
}

Task<> RemoteConfigService::Init() {
  LogInfo("Initialize RemoteConfigService");
  co_await ResourcesConfigService::Init();
  bundledVersion = loadedSet.Version();
  LogInfo(fmt::format("Bundled config version: {}", bundledVersion));
  platformVersionConfig = loadedSet.GetPlatformVersionConfig();

  fetchedVersion = TryOverrideWithFetchedConfigSet();
  remoteVersion = none;
  const bool isDone = co_await Fetch(3, 3);
  if (isDone) fetchedVersion = TryOverrideWithFetchedConfigSet();
}

int RemoteConfigService::TryOverrideWithFetchedConfigSet() {
  if (!preferences->Has(fetchedConfigSetKey)) return none;
  Json kept;
  int version = none;
  try {
    kept = Json::Parse(preferences->Get(fetchedConfigSetKey), fetchedConfigSetKey);
    const Json* number = kept.Find("Version");
    version = ReadVersion(number ? number->Text() : "");
  } catch (const Error& error) {
    LogWarning(error.what());
  }

  if (version <= bundledVersion) {
    LogInfo(
        fmt::format("Found outdated fetched config set version. Will delete... (Bundled config set version: "
                    "{}, fetched config version: {})",
                    bundledVersion, version));
    ForgetFetchedConfigSet();
    return none;
  }

  LogInfo(fmt::format("Use fetched config set version: {}", version));
  try {
    AdoptFetchedConfigSet(kept);
  } catch (const Error& error) {
    CrashlyticsHelper::LogToCrashlytics(
        fmt::format("Cached remote config is invalid (v{}): {}", version, error.what()));
    ForgetFetchedConfigSet();
  }
  return version;
}

void RemoteConfigService::AdoptFetchedConfigSet(const Json& kept) {
  const Json* versions = kept.Find("GameVersionConfig");
  const Json* android = versions ? versions->Find("Android") : nullptr;
  if (!android) throw Error("It doesn't say which application it is for");
  Pimlo::PlatformVersionConfig wanted;
  FillFromTree(wanted, *android, fetchedConfigSetKey);
  if (!appInfo->IsCompatible(wanted)) {
    platformVersionConfig = std::move(wanted);
    LogWarning("New config is not compatible. Using it only for force update.");
    return;
  }

  ConfigSet set;
  FillFromTree(set, kept, fetchedConfigSetKey);
  loadedSet = std::move(set);
  platformVersionConfig = std::move(wanted);
}

void RemoteConfigService::ForgetFetchedConfigSet() {
  preferences->Erase(fetchedConfigSetKey);
  preferences->Flush();
}

Task<bool> RemoteConfigService::HasNewUpdate() {
  const int version = co_await FetchRemoteConfigSetVersion(3, 3);
  const bool isFetched = co_await Fetch(3, 1);
  if (!isFetched) co_return false;
  co_return version > std::max(loadedSet.Version(), fetchedVersion);
}

Task<bool> RemoteConfigService::Fetch(double timeout, int tries) {
  if (remoteVersion < 0) remoteVersion = co_await FetchRemoteConfigSetVersion(3, 3);
  if (loadedSet.Version() >= remoteVersion || fetchedVersion >= remoteVersion) co_return true;

  LogInfo("Download remote config set");
  std::string text;
  try {
    text = co_await Download(RemoteConfigSetAddress(), timeout, tries);
  } catch (const Error& error) {
    LogWarning(error.what());
    co_return false;
  }

  int version = none;
  try {
    version = ReadJson<ConfigSet>(text, "config_set.json").Version();
  } catch (const Error& error) {
    CrashlyticsHelper::LogToCrashlytics(
        fmt::format("Remote config is invalid (v{}): {}", remoteVersion, error.what()));
    co_return false;
  }
  if (version != remoteVersion) {
    LogWarning(
        fmt::format("Expected remote config set version '{}' does not match the downloaded file '{}'. "
                    "Maybe the server just got updated.",
                    remoteVersion, version));
    co_return false;
  }
  preferences->Set(fetchedConfigSetKey, std::move(text));
  preferences->Flush();
  co_return true;
}

// Gives `none` when the version cannot be read.
Task<int> RemoteConfigService::FetchRemoteConfigSetVersion(double timeout, int tries) {
  try {
    const int version = ReadVersion(co_await Download(RemoteConfigSetAddress() + ".version", timeout, tries));
    LogInfo(fmt::format("Remote config set version: {}", version));
    co_return version;
  } catch (const Error& error) {
    LogWarning(error.what());
    co_return none;
  }
}

Task<std::string> RemoteConfigService::Download(std::string address, double timeout, int tries) {
  return container->Create<DownloadCommandAsync>()->Init(std::move(address), timeout, tries).Execute();
}

std::string RemoteConfigService::RemoteConfigSetAddress() const {
  return fmt::format("{}/{}/config_set.json", ContentConfiguration::Load(*content).configurationServer,
                     ToLower(NameOf(appInfo->Instance().buildEnvironment)));
}

}  // namespace Vexo::Pimlo
