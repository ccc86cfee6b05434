/*
 * Derives a key sight's state from the stars, the unlock flag and the challenge's medals, and
 * builds level names for analytics. It never returns Unlocking, so a caller that needs that state
 * must set it.
 */
#include "map/key_sights/key_sight_state.h"

#include <fmt/format.h>

#include <algorithm>
#include <regex>

#include "state/levels/level.h"

namespace Vexo::Pimlo {

KeySightState StateOfKeySight(const KeySightConfig& keySight, bool isUnlocked, int stars,
                              const ChallengeLevel& challenge) {
  if (!isUnlocked)
    return stars < keySight.requiredStars ? KeySightState::Locked : KeySightState::MeetsRequirements;
  if (challenge.IsMastered()) return KeySightState::Complete;
  const bool holdsKey = challenge.HasKeyForAnyMedal() && !challenge.IsKeyTaken();
  return holdsKey ? KeySightState::KeyAvailable : KeySightState::LevelsAvailable;
}

std::string GetLevelTrackingId(std::string_view mapId, std::string_view keySightId,
                               const std::string& levelId) {
  // The id "l_0012_2" gives "2"; an id that does not match is used whole.
  static const std::regex withVariation(R"(l_\d{4}_([0-4])$)");
  // Cuts the map id and the separator after it. The min matters because removing more than the
  // view holds is undefined.
  keySightId.remove_prefix(std::min(mapId.size() + 1, keySightId.size()));
  std::smatch match;
  return fmt::format("{}_{}", keySightId,
                     std::regex_search(levelId, match, withVariation) ? match.str(1) : levelId);
}

}  // namespace Vexo::Pimlo
