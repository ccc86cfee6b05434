#pragma once

#include <optional>
#include <string>

#include "engine/frame/level/level_config.h"
#include "tests/support/game.h"

// Takes a game that stands at its loading screen to a moment of the real tour, without playing the way there.
namespace Vexo::Pimlo::Shortcuts {

// Wins the first levels of a location with three, two and one star in turn. A negative count leaves so many.
void Progress(Game& game, const std::string& mapId, int levels);
// The session stays bound, so the next arrival shows this win.
void Win(Game& game, int localLevelNumber, int stars);
void UnlockKeySight(Game& game, std::size_t index);

// Returns when the cover has gone and the arrival begins.
void OpenMap(Game& game);
// Starts a level of the current location without its play popup, on its own board or on another. Returns when
// the iris is open.
void OpenLevel(Game& game, int localLevelNumber, const std::optional<Dedoduva::LevelConfig>& definition = {});

}  // namespace Vexo::Pimlo::Shortcuts
