#include <cstdlib>

#include "platform/base/random.h"
#include "platform/device/phone.h"
#include "tests/tutorial/tutorial_test.h"

namespace Vexo::Pimlo {
namespace {

using namespace Platform;
using namespace Shortcuts;

// Taps, drags and presses the back key at any moment, and only now and then does what the hedgehog says.
class WildNewcomer : public TutorialTest {
 protected:
  void Rage(int frames) {
    const Vec2 screen = game->app.device.phone.screen.Size();
    const auto anywhere = [&] { return Vec2{chance.Range(0, screen.x), chance.Range(0, screen.y)}; };
    Phone& phone = game->app.device.phone;
    for (int i = 0; i < frames && !ThePlayer().Sees("PopupQuitGame"); i++) {
      const int whim = chance.Next(100);
      if (whim < 20) game->app.Tap(anywhere());
      if (whim == 20) ThePlayer().DragBetween(anywhere(), anywhere(), 0.1);
      if (whim == 21) phone.keys.Press(Key::Escape);
      if (whim == 22 || whim == 23) ThePlayer().TryFollowTutorial();
      game->app.Step();
      phone.keys.Release(Key::Escape);
    }
  }
  // Does what the screen asks for, and leaves a pause with the back key.
  void GoOn() {
    if (ThePlayer().TryFollowTutorial() || ThePlayer().TryGoOn()) return;
    if (ThePlayer().CanTap("RewardAnimation/ContinueButton"))
      ThePlayer().Tap("RewardAnimation/ContinueButton");
    if (ThePlayer().CanTap("PopupQuitDedoduva/Panel/QuitButton")) ThePlayer().PressBack();
  }

  Random chance{1};
};

// An error in the log ends the test at once.
TEST_F(WildNewcomer, CanAlwaysGetToTheEndOfTheRunningTutorial) {
  const std::function<void()> moments[] = {
      [&] { OpenMap(*game); },
      [&] { Progress(*game, hill, 1), OpenLevel(*game, 1); },
      [&] { Progress(*game, hill, 6), Win(*game, 6, 1), OpenMap(*game); },
      [&] { Progress(*game, zandrel, 0), OpenMap(*game); },
      [&] { Progress(*game, zandrel, 0), OpenLevel(*game, 0); },
      [&] { Progress(*game, zandrel, 1), OpenMap(*game); },
      [&] { Progress(*game, zandrel, 4), OpenMap(*game), ThePlayer().Tap("Level5/Body/Button"); }};
  const char* seeds = std::getenv("SEEDS");
  for (int round = 0; round < (seeds ? std::atoi(seeds) : 1); round++)
    for (int index = 0; const auto& reach : moments) {
      SCOPED_TRACE(testing::Message() << "round " << round << ", moment " << index++);
      game.reset();
      game.emplace(WithTutorials());
      reach();
      Rage(100 + chance.Next(400));
      game->RunUntil([&] { return GoOn(), !Tutorials().HasCurrentTutorial(); }, 60);
    }
}

}  // namespace
}  // namespace Vexo::Pimlo
