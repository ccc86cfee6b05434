#pragma once

#include <string>
#include <string_view>

namespace Vexo::Pimlo {

class ChallengeLevel;
struct KeySightConfig;

// KeySightState tells how far the player has come with a key sight. In the last three states it is unlocked.
enum class KeySightState {
  Locked,
  MeetsRequirements,  // The player has the stars.
  Unlocking,          // Its popup is open, or it is being painted.
  KeyAvailable,       // A medal of its challenge still holds a key.
  LevelsAvailable,    // There are only medals left to win.
  Complete,
};

// `stars` counts the stars of all locations.
KeySightState StateOfKeySight(const KeySightConfig& keySight, bool isUnlocked, int stars,
                              const ChallengeLevel& challenge);

// Returns the name of a challenge in analytics, such as "fountain_2" for the third board of
// "001_vnq_zandrel_fountain".
std::string GetLevelTrackingId(std::string_view mapId, std::string_view keySightId,
                               const std::string& levelId);

}  // namespace Vexo::Pimlo
