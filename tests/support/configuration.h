#pragma once

#include <vector>

#include "app/config/config_records.h"
#include "app/config/map_config.h"
#include "platform/headless/forward.h"

namespace Vexo::Pimlo {

// The game's configuration as it is authored, for a test to alter.
GameConfig BuiltInGameConfig();

// Makes the next start use this configuration, as if the device had fetched it as version 100000.
void UseConfiguration(Headless& app, const GameConfig& config, const std::vector<MapConfig>& maps);

}  // namespace Vexo::Pimlo
