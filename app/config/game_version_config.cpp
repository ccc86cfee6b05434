#include "app/config/game_version_config.h"

#include "platform/record/fields.h"

namespace Vexo::Pimlo {

void PlatformVersionConfig::Fields(FieldVisitor& f) {
  f("MinVersion", minVersion);
  f("RecommendedVersion", recommendedVersion);
  f("StoreUrl", storeUrl);
}

void GameVersionConfig::SetPlatformVersionConfig(PlatformVersionConfig config) {
  config.minVersion = ToJsonSafeVersion(config.minVersion);
  config.recommendedVersion = ToJsonSafeVersion(config.recommendedVersion);
  android = std::move(config);
}

void GameVersionConfig::Fields(FieldVisitor& f) {
  f("IOS", ios);
  f("Android", android);
}

}  // namespace Vexo::Pimlo
