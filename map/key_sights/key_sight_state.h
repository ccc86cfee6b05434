#pragma once

#include <string>
#include <string_view>

namespace Vexo::Pimlo {

class ChallengeLevel;
struct KeySightConfig;

// How far the player has come with a key sight. The last three are the states of an unlocked one.
enum class KeySightState {
  Locked,
  MeetsRequirements,  // The player has the stars.
  Unlocking,          // Its popup is open, or it is being painted.
  KeyAvailable,       // A medal of its challenge still holds a key.
  LevelsAvailable,    // There are only medals left to win.
  Complete,
};

// `stars` are those of all locations.
KeySightState StateOfKeySight(const KeySightConfig& keySight, bool isUnlocked, int stars,
                              const ChallengeLevel& challenge);

// What analytics call a challenge: "fountain_2" for the third board of "001_vnq_zandrel_fountain".
std::string GetLevelTrackingId(std::string_view mapId, std::string_view keySightId,
                               const std::string& levelId);

}  // namespace Vexo::Pimlo
