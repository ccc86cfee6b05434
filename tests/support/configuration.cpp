#include "tests/support/configuration.h"

#include "app/config/config_service.h"
#include "platform/headless/headless.h"

namespace Vexo::Pimlo {

GameConfig BuiltInGameConfig() {
  return ReadJson<GameConfig>(*Content(ContentBesideProgram()).BuiltInText("Configs/game_config"));
}

void UseConfiguration(Headless& app, const GameConfig& config, const std::vector<MapConfig>& maps) {
  Json set = Json::Parse(
      R"({"Version": 100000, "GameVersionConfig": {"Android": {"MinVersion": "0.9.7"}}, "Maps": {}})");
  set["GameConfig"] = EncodeBase64(WriteJson(config));
  for (const MapConfig& map : maps) set["Maps"][map.id] = EncodeBase64(WriteJson(map));
  app.device.preferences.Set(RemoteConfigService::fetchedConfigSetKey, set.Text());
}

}  // namespace Vexo::Pimlo
