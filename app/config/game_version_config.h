#pragma once

#include <string>

#include "platform/base/version.h"

namespace Vexo::Platform {
class FieldVisitor;
}

namespace Vexo::Pimlo {

// What the application must be to use a configuration set, and where newer ones are found.
struct PlatformVersionConfig {
  Platform::Version minVersion, recommendedVersion;
  std::string storeUrl;

  void Fields(Platform::FieldVisitor& f);
};

struct GameVersionConfig {
  PlatformVersionConfig ios, android;

  const PlatformVersionConfig& GetPlatformVersionConfig() const { return android; }
  // Keeps major and minor only, so that a fix of the same version still counts as compatible.
  void SetPlatformVersionConfig(PlatformVersionConfig config);
  void Fields(Platform::FieldVisitor& f);
};

// Has all four numbers, of which only the first two are kept.
inline Platform::Version ToJsonSafeVersion(const Platform::Version& version) {
  return {version.Major(), version.Minor(), 0, 0};
}

}  // namespace Vexo::Pimlo
