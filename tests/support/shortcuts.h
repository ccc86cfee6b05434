#pragma once

#include <optional>
#include <string>

#include "engine/frame/level/level_config.h"
#include "tests/support/game.h"

namespace Vexo::Pimlo {
class BaseLevel;
class KeySightController;
class MapStateService;
}  // namespace Vexo::Pimlo

// These functions take a game that stands at its loading screen to a moment of the real tour, without playing
// the way there.
namespace Vexo::Pimlo::Shortcuts {

inline constexpr const char* hill = "000_vnq_tutorial";
inline constexpr const char* zandrel = "001_vnq_zandrel";
inline constexpr const char* velmora = "002_vnq_velmora";
inline constexpr const char* qasreen = "004_vnq_qasreen";
inline constexpr const char* morvessa = "008_zdm_morvessa";

MapStateService& Maps(Game& game);
// The map must be open.
KeySightController& KeySight(Game& game, std::size_t index);

// Wins the first levels of a location with three, two and one star in turn. A negative count leaves so many.
void Progress(Game& game, const std::string& mapId, int levels);
// The session stays bound, so the next arrival shows this win.
void Win(Game& game, int localLevelNumber, int stars);
void Win(Game& game, BaseLevel& level, int starsOrMedals);
void UnlockKeySight(Game& game, std::size_t index);

// Returns when the cover has gone and the arrival begins.
void OpenMap(Game& game);
// Starts a level of the current location without its play popup, on its own board or on another. Returns when
// the iris is open.
void OpenLevel(Game& game, int localLevelNumber, const std::optional<Dedoduva::LevelConfig>& definition = {});

}  // namespace Vexo::Pimlo::Shortcuts
