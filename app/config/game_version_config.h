#pragma once

#include <string>

#include "platform/base/version.h"
#include "platform/record/forward.h"

namespace Vexo::Pimlo {

// The versions of the application that a configuration set requires and recommends, and the store page for
// updates.
struct PlatformVersionConfig {
  Version minVersion, recommendedVersion;
  std::string storeUrl;

  void Fields(FieldVisitor& f);
};

struct GameVersionConfig {
  PlatformVersionConfig ios, android;

  const PlatformVersionConfig& GetPlatformVersionConfig() const { return android; }
  // Keeps major and minor only, so that a fix of the same version still counts as compatible.
  void SetPlatformVersionConfig(PlatformVersionConfig config);
  void Fields(FieldVisitor& f);
};

// Keeps the major and minor number, and sets the other two to 0.
inline Version ToJsonSafeVersion(const Version& version) { return {version.Major(), version.Minor(), 0, 0}; }

}  // namespace Vexo::Pimlo
