#pragma once

#include <string>
#include <string_view>

#include "platform/base/enumeration.h"
#include "platform/base/version.h"
#include "platform/inject/injector.h"

namespace Vexo::Platform {
class Content;
class Phone;
class Preferences;
class ShareSheet;
class FieldVisitor;
}  // namespace Vexo::Platform

namespace Vexo::Pimlo {

struct PlatformVersionConfig;

// In lower case it names the build's folder on the configuration server and its branch of the database.
ENUMERATION(BuildEnvironment, Plain, CI, Feature, Staging, Release);

// The build record, a text that the build pipeline leaves beside the content.
struct AppInfoObject {
  int buildNumber = 0;
  BuildEnvironment buildEnvironment = BuildEnvironment::CI;
  int androidVersionCode = 0;
  std::string version;  // "1.2" or "1.2.3"
  std::string commitHash;
  bool blockDebugInput = false;  // the hidden debug gesture stays off in a staging build
  bool isOtaEnabled = false;     // content may be downloaded later than the application

  void Fields(Platform::FieldVisitor& f);
};

// What this build is, and how it introduces itself to support.
class AppInfo {
 public:
  static constexpr std::string_view resourceName = "app_info";
  static constexpr std::string_view unknownUserId = "[unknown user]";

  void Inject(Platform::Injector& i) { i(content, phone, preferences, shareSheet); }

  // Read once per process. Without a record every number is 0, so the build counts as one of `CI`.
  const AppInfoObject& Instance() const;
  // An error without a record.
  Platform::Version GetVersion() const;
  // Whether it is new enough for a configuration set.
  bool IsCompatible(const PlatformVersionConfig& versionConfig) const;
  bool IsIntegrationBuild() const;

  // It is always on in an integration build, and at first in the editor. A switch outlives the restart.
  bool IsDebugMode() const;
  void SetDebugMode(bool active);

  std::string UserId() const;
  std::string GetInfoString() const;
  std::string GetFullInfoString() const;
  // Offers the full text, and more if given, to another program of the player's choice.
  void NativeShare(std::string_view metaData = {}) const;

 private:
  Platform::Content* content = nullptr;
  Platform::Phone* phone = nullptr;
  Platform::Preferences* preferences = nullptr;
  Platform::ShareSheet* shareSheet = nullptr;
};

}  // namespace Vexo::Pimlo
