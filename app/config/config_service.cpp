/*
 * Loads the configuration set that came with the application and, in the remote service, replaces
 * it with a newer one. RemoteConfigService::Init takes the bundled files first, then the set
 * stored on the device, then asks the server, and goes back to the stored set if that succeeded.
 * Fetch only checks and stores a document, while TryOverrideWithFetchedConfigSet puts it into use.
 * HasNewUpdate never changes the set in use and only tells whether a restart is worthwhile.
 * Versions decide at each step, and -1 stands for an unknown one.
 */
#include "app/config/config_service.h"

#include <fmt/format.h>

#include <algorithm>
#include <set>

#include "app/config/app_info.h"
#include "app/config/download_command.h"
#include "app/content/content_configuration.h"
#include "app/error/crash_reporting.h"
#include "platform/async/run.h"
#include "platform/base/log.h"
#include "platform/base/per_process.h"
#include "platform/base/text.h"
#include "platform/content/content.h"
#include "platform/device/preferences.h"

namespace Vexo::Pimlo {

// The versions of downloaded sets that could not be used. A restart would only bring them again.
static PerProcess<std::set<int>> refusedVersions;

// A download is tried this often, and each try may take this long.
static constexpr int mostTries = 3;
// Init can apply this limit to the version and then to the set, so a slow server may hold it up
// for 2 * 3 * 3 = 18 seconds, apart from pauses between tries.
static constexpr double secondsPerTry = 3;

static int ReadVersion(std::string_view text) {
  const std::optional<std::int64_t> version = ParseWhole(Trim(text));
  // The parsed number has 64 bits, so the range is checked before the cast. 3000000000 is refused
  // instead of turning into another version.
  if (!version || !std::in_range<int>(*version))
    throw Error("\"" + std::string(text.substr(0, 40)) + "\" is no version of a configuration set");
  return static_cast<int>(*version);
}

static int VersionOf(const Json& configSet) {
  const Json* version = configSet.Find("Version");
  return ReadVersion(version ? version->Text() : "");
}

Task<> ResourcesConfigService::Init() {
  loadedSet = LoadFromIndividualConfigs();
  co_return;
}

ConfigSet ResourcesConfigService::LoadFromIndividualConfigs() const {
  std::vector<MapConfig> maps;
  // Each text under this address is one map, so a new map needs a file but no change here.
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
  // Nothing in this class catches the error, so a missing bundled file makes Init fail. A failed
  // download, in contrast, is only logged.
  throw NotFound("The application came without \"" + address + "\"");
}

Task<> RemoteConfigService::Init() {
  LogInfo("Initialize RemoteConfigService");
  co_await ResourcesConfigService::Init();
  // Kept separately because loadedSet.Version() changes as soon as a fetched set is adopted.
  bundledVersion = loadedSet.Version();
  LogInfo(fmt::format("Bundled config version: {}", bundledVersion));
  platformVersionConfig = loadedSet.GetPlatformVersionConfig();

  // Taking the stored set before asking the server keeps it in use without a network and gives
  // Fetch a version to compare with.
  fetchedVersion = TryOverrideWithFetchedConfigSet();
  // Fetch asks for the server's version only while this is negative, so the reset forces a new
  // request.
  remoteVersion = none;
  const bool isDone = co_await Fetch(secondsPerTry, mostTries);
  if (isDone) fetchedVersion = TryOverrideWithFetchedConfigSet();
}

int RemoteConfigService::TryOverrideWithFetchedConfigSet() {
  if (!preferences->Has(fetchedConfigSetKey)) return none;
  Json kept;
  // It stays at -1 when the stored text cannot be read. That is below a bundled version of 0 or
  // more, so the text is erased like an outdated set.
  int version = none;
  try {
    kept = Json::Parse(preferences->Get(fetchedConfigSetKey), fetchedConfigSetKey);
    version = VersionOf(kept);
  } catch (const Error& error) {
    LogWarning(error.what());
  }

  // An equal version is dropped too. When an application update brings set 12, a stored 11 or 12
  // gives way to it.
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
    Adopt(Read(kept));
  } catch (const Error& error) {
    refusedVersions->insert(version);
    CrashlyticsHelper::LogToCrashlytics(
        fmt::format("Cached remote config is invalid (v{}): {}", version, error.what()));
    ForgetFetchedConfigSet();
  }
  return version;
}

RemoteConfigService::FetchedConfigSet RemoteConfigService::Read(const Json& document) const {
  const Json* versions = document.Find("GameVersionConfig");
  const Json* android = versions ? versions->Find("Android") : nullptr;
  if (!android) throw Error("It doesn't say which application it is for");
  FetchedConfigSet fetched;
  FillFromTree(fetched.wanted, *android, fetchedConfigSetKey);
  // The requirement is read first because a set for a newer application may have a form that this
  // one cannot read. If the test fails, the set stays empty and Adopt takes over just the
  // requirement.
  if (appInfo->IsCompatible(fetched.wanted))
    FillFromTree(fetched.set.emplace(), document, fetchedConfigSetKey);
  return fetched;
}

void RemoteConfigService::Adopt(FetchedConfigSet fetched) {
  platformVersionConfig = std::move(fetched.wanted);
  if (fetched.set)
    loadedSet = *std::move(fetched.set);
  else
    LogWarning("New config is not compatible. Using it only for force update.");
}

void RemoteConfigService::ForgetFetchedConfigSet() {
  preferences->Erase(fetchedConfigSetKey);
  preferences->Flush();
}

Task<bool> RemoteConfigService::HasNewUpdate() {
  constexpr float patience = 1.5f;  // in seconds
  // One search runs at a time, and none starts once an update was found. A call during a search
  // waits for the one under way.
  if (!hasNewUpdate && lookingForNewUpdate.IsOver()) {
    lookingForNewUpdate = LookForNewUpdate();
    // The search belongs to the service's lifetime and not to this call, so it goes on when the
    // wait below ends after 1.5 seconds.
    lifetime.Run(lookingForNewUpdate);
  }
  co_await WhenAny(lookingForNewUpdate, Seconds(patience));
  co_return hasNewUpdate;
}

Task<> RemoteConfigService::LookForNewUpdate() {
  const int version = co_await FetchRemoteConfigSetVersion(secondsPerTry, mostTries);
  const bool isFetched = co_await Fetch(secondsPerTry, 1);
  // With set 7 in use and set 9 stored for a newer application, version 9 on the server is no
  // update, but version 10 is.
  hasNewUpdate = isFetched && version > std::max(loadedSet.Version(), fetchedVersion) &&
                 !refusedVersions->contains(version);
}

Task<bool> RemoteConfigService::Fetch(double timeout, int tries) {
  if (remoteVersion < 0) remoteVersion = co_await FetchRemoteConfigSetVersion(secondsPerTry, mostTries);
  // An unknown server version of -1 ends here as well, with true, since no newer set is known.
  if (loadedSet.Version() >= remoteVersion || fetchedVersion >= remoteVersion) co_return true;
  if (refusedVersions->contains(remoteVersion)) co_return false;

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
    const Json document = Json::Parse(text, "config_set.json");
    version = VersionOf(document);
    // Called only for its errors: the result is dropped, and an unusable set never reaches the
    // preferences. A set for a newer application passes, as its requirement is still of use.
    Read(document);
  } catch (const Error& error) {
    // Refuses the version that the server announced, because the document's own may be what could
    // not be read.
    refusedVersions->insert(remoteVersion);
    CrashlyticsHelper::LogToCrashlytics(
        fmt::format("Remote config is invalid (v{}): {}", remoteVersion, error.what()));
    co_return false;
  }
  // If the server announced 12 and the file says 11, nothing is stored. Version 12 is not refused
  // either, so a later attempt can still accept it.
  if (version != remoteVersion) {
    LogWarning(
        fmt::format("Expected remote config set version '{}' does not match the downloaded file '{}'. "
                    "Maybe the server just got updated.",
                    remoteVersion, version));
    co_return false;
  }
  // The text is stored as it came, since TryOverrideWithFetchedConfigSet parses it again at each
  // start.
  preferences->Set(fetchedConfigSetKey, std::move(text));
  preferences->Flush();
  co_return true;
}

// Gives `none` when the version cannot be read.
Task<int> RemoteConfigService::FetchRemoteConfigSetVersion(double timeout, int tries) {
  try {
    // This small file lets Fetch skip the download of the whole set when nothing is new.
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
  // For a Release build the address ends in /release/config_set.json.
  return fmt::format("{}/{}/config_set.json", ContentConfiguration::Load(*content).configurationServer,
                     ToLower(NameOf(appInfo->Instance().buildEnvironment)));
}

}  // namespace Vexo::Pimlo
