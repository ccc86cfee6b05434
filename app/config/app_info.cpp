/*
 * Describes the running build and its user from the build record and the preferences. Instance
 * loads the record at the first call, and whatever concerns the version or the environment goes
 * through it. The record and the debug switch belong to the process and not to an object, so
 * several AppInfo objects share them.
 */
#include "app/config/app_info.h"

#include <fmt/format.h>

#include "app/config/config_set.h"
#include "platform/base/log.h"
#include "platform/base/per_process.h"
#include "platform/content/content.h"
#include "platform/device/phone.h"
#include "platform/device/preferences.h"
#include "platform/record/record.h"
#include "platform/services/share_sheet.h"

namespace Vexo::Pimlo {

// This is the version of our own engine, which customer support asks for.
static constexpr std::string_view engineVersion = "Paper Stage 1";

static PerProcess<std::optional<AppInfoObject>> instance;
static PerProcess<std::optional<bool>> debugMode;  // empty until it is switched

void AppInfoObject::Fields(FieldVisitor& f) {
  f("BuildNumber", buildNumber);
  f("BuildEnvironment", buildEnvironment);
  f("AndroidVersionCode", androidVersionCode);
  f("Version", version);
  f("CommitHash", commitHash);
  f("BlockDebugInput", blockDebugInput);
  f("IsOtaEnabled", isOtaEnabled);
}

const AppInfoObject& AppInfo::Instance() const {
  if (!*instance) {
    // The record is created before its text is looked for, so a missing file leaves the defaults
    // in place and is not looked for again.
    instance->emplace();
    if (const auto text = content->BuiltInText(resourceName)) FillFromJson(**instance, *text, resourceName);
  }
  return **instance;
}

Version AppInfo::GetVersion() const {
  if (const std::optional<Version> version = Version::Parse(Instance().version)) return *version;
  throw Error("The build record has no version but \"" + Instance().version + "\"");
}

bool AppInfo::IsCompatible(const PlatformVersionConfig& versionConfig) const {
  // With a minimum of 1.4, version 1.3 is too old and 1.4 is just new enough.
  return versionConfig.minVersion <= GetVersion();
}

bool AppInfo::IsIntegrationBuild() const {
  const BuildEnvironment environment = Instance().buildEnvironment;
  // CI is also the default of the record, so a build without a record counts as an integration
  // build.
  return environment == BuildEnvironment::CI || environment == BuildEnvironment::Feature;
}

bool AppInfo::IsDebugMode() const {
  return debugMode->value_or(phone->facts.IsInEditor()) || IsIntegrationBuild();
}

void AppInfo::SetDebugMode(bool active) {
  LogInfo(fmt::format("Set Debug Mode: {}", active ? "active" : "inactive"));
  *debugMode = active;
}

std::string AppInfo::UserId() const {
  // FirebaseAuthenticationService writes this key after a sign-in. Before the first one, the
  // placeholder is shown.
  return preferences->Has("userId") ? preferences->Get("userId") : std::string(unknownUserId);
}

std::string AppInfo::GetInfoString() const {
  // Version "1.2" with build number 345 is shown as 1.2.345.
  return fmt::format("{} \n{}.{}", UserId(), Instance().version, Instance().buildNumber);
}

std::string AppInfo::GetFullInfoString() const {
  const AppInfoObject& info = Instance();
  return fmt::format("{} \nVersion {}.{} {} {} {}\nBuilt with {}", UserId(), info.version, info.buildNumber,
                     NameOf(info.buildEnvironment), info.androidVersionCode, info.commitHash, engineVersion);
}

void AppInfo::NativeShare(std::string_view metaData) const {
  shareSheet->Share({.subject = "AppInfo",
                     .text = fmt::format("{}\n\n{}", GetFullInfoString(), metaData),
                     .title = "Select sharing app"});
}

}  // namespace Vexo::Pimlo
