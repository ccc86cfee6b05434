#pragma once

#include <string>
#include <string_view>

#include "platform/base/enumeration.h"
#include "platform/base/version.h"
#include "platform/content/forward.h"
#include "platform/device/forward.h"
#include "platform/inject/injector.h"
#include "platform/record/forward.h"
#include "platform/services/forward.h"

namespace Vexo::Pimlo {

// AppInfo tells the version and the kind of this build, and whether debug mode is on.

struct PlatformVersionConfig;

// The name in lower case is the build's folder on the configuration server, and its branch of the database.
ENUMERATION(BuildEnvironment, Plain, CI, Feature, Staging, Release);

// The build record, which the build pipeline writes as a text file beside the content.
struct AppInfoObject {
  int buildNumber = 0;
  BuildEnvironment buildEnvironment = BuildEnvironment::CI;
  int androidVersionCode = 0;
  std::string version;  // "1.2" or "1.2.3"
  std::string commitHash;
  bool blockDebugInput = false;  // the hidden debug gesture stays off in a staging build
  bool isOtaEnabled = false;     // content may be downloaded later than the application

  void Fields(FieldVisitor& f);
};

// Reads the build record, and describes the build and the user for customer support.
class AppInfo {
 public:
  static constexpr std::string_view resourceName = "app_info";
  static constexpr std::string_view unknownUserId = "[unknown user]";

  void Inject(Injector& i) { i(content, phone, preferences, shareSheet); }

  // The record is read once per process. If it is missing, every number is 0 and the environment is `CI`.
  const AppInfoObject& Instance() const;
  // It is an error to call this when the build record is missing.
  Version GetVersion() const;
  // Tells whether this build is new enough for a configuration set.
  bool IsCompatible(const PlatformVersionConfig& versionConfig) const;
  bool IsIntegrationBuild() const;

  // Debug mode is always on in an integration build, and on by default with --editor. A change outlives the
  // restart.
  bool IsDebugMode() const;
  void SetDebugMode(bool active);

  std::string UserId() const;
  std::string GetInfoString() const;
  std::string GetFullInfoString() const;
  // Shares the full info text, and `metaData` if given, with another app of the player's choice.
  void NativeShare(std::string_view metaData = {}) const;

 private:
  Content* content = nullptr;
  Phone* phone = nullptr;
  Preferences* preferences = nullptr;
  INativeShare* shareSheet = nullptr;
};

}  // namespace Vexo::Pimlo
