// One journey through the game, from the first start on a new device, by touches alone. Whoever makes the
// game go further lengthens it.

#include <gtest/gtest.h>

#include "tests/support/game.h"

namespace Vexo::Pimlo {

// Hints alone do not win every attempt.
static void WinLevel(Player& player) {
  constexpr int mostAttempts = 5;
  for (int attempt = 0; attempt < mostAttempts; attempt++)
    if (player.PlayLevel()) return;
  FAIL() << "The level was lost " << mostAttempts << " times";
}

TEST(Journey, FromTheFirstStart) {
  Game game({}, Game::Until::FirstScreen);
  game.player.Tap("LevelI/Body/Button");
  ASSERT_NO_FATAL_FAILURE(WinLevel(game.player));
  game.player.WaitToSee("LevelII/Body/Button/Unlocked/FirstStar");
}

}  // namespace Vexo::Pimlo
