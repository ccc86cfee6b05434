#include "app/config/game_version_config.h"

#include "platform/record/fields.h"

namespace Vexo::Pimlo {

using Platform::FieldVisitor;

void PlatformVersionConfig::Fields(FieldVisitor& f) {
  f("MinVersion", minVersion);
  f("RecommendedVersion", recommendedVersion);
  f("StoreUrl", storeUrl);
}

void GameVersionConfig::SetPlatformVersionConfig(PlatformVersionConfig config) {
  for (Platform::Version* version : {&config.minVersion, &config.recommendedVersion})
    *version = {version->Major(), version->Minor(), 0, 0};
  android = std::move(config);
}

void GameVersionConfig::Fields(FieldVisitor& f) {
  f("IOS", ios);
  f("Android", android);
}

}  // namespace Vexo::Pimlo
