#include <gtest/gtest.h>

#include <cstdlib>

#include "app/life/reload_application_command.h"
#include "platform/base/random.h"
#include "platform/canvas/text.h"
#include "platform/headless/headless.h"
#include "puzzle/scene/dedoduva_scene_root.h"
#include "start/game_components.h"
#include "tests/support/player.h"
#include "ui/popups/popup_stack_service.h"

namespace Vexo::Pimlo {

using namespace Platform;

// Does at any moment, from the first frame on, what players, phones and networks do at some moment.
class WildPlayer {
 public:
  explicit WildPlayer(std::uint64_t seed)
      : app((RegisterGameComponents(), HeadlessSetup{.seed = seed})), chance(seed) {
    app.application.Start();
  }

  void Rage(int frames) {
    for (int i = 0; i < frames; i++) {
      if (Happens(0.5f)) Touch();
      if (Happens(0.03f)) Disturb();
      app.Step(Happens(0.01f) ? chance.Range(0, 3) : 1.0 / 60);
      app.device.phone.keys.EndFrame();
    }
  }
  void CalmDown() {
    for (int finger = 0; finger < fingers; finger++) app.Lift({}, finger);
    Turn({1080, 1920});
    app.device.phone.Pause(false);
    app.device.phone.Focus(true);
    app.Run(1);
  }
  // Swaps any two neighbours until that costs a turn.
  bool CanPlay() {
    for (int i = 0; i < 300; i++) {
      if (Player(app).TryFollowTutorial()) continue;
      AnswerPopups();
      LeaveTheMap();
      const int before = Turns();
      Swipe();
      app.Run(0.5);
      if (Turns() < before) return true;
    }
    return false;
  }

 private:
  static constexpr int fingers = 3;

  bool Happens(float probability) { return chance.Range(0, 1) < probability; }

  void Touch() {
    const Vec2 size = app.device.phone.screen.Size();
    const Vec2 point{chance.Range(0, size.x), chance.Range(0, size.y)};
    const int finger = chance.Next(fingers);
    switch (chance.Next(4)) {
      case 0:
        return app.Press(point, finger);
      case 1:
        return app.Move(point, finger);
      case 2:
        return app.Lift(point, finger);
      default:
        return Swipe();
    }
  }

  void Disturb() {
    Phone& phone = app.device.phone;
    switch (chance.Next(7)) {
      case 0:
        return phone.keys.Press(Key::Escape);
      case 1:
        return phone.Pause(Happens(0.5f));
      case 2:
        return phone.Focus(Happens(0.5f));
      case 3:
        return Turn({chance.Range(1, 3000), chance.Range(1, 3000)});
      case 4:
        app.hasNetwork = !app.hasNetwork;
        return;
      case 5:
        return app.MoveClock(Span::Days(chance.Range(-400, 400)));
      default:
        Container& container = Run::Current().Get<Container>();
        if (Happens(0.3f) && container.Has<RestartDisposals>())
          container.Create<ReloadApplicationCommand>()->Execute();
    }
  }

  void Turn(Vec2 size) { app.device.phone.screen.Resize(size, {0, 0, size.x, size.y}); }

  // Starts a level, leaves one that is over, and closes what else is open above either.
  void AnswerPopups() {
    if (Player(app).TryGoOn()) return app.Run(2);
    if (!Run::Current().Get<Container>().Get<PopupStackService>()->StackTop()) return;
    app.device.phone.keys.Press(Key::Escape);
    app.Step();
    app.device.phone.keys.EndFrame();
  }

  // Closes what lies over the map, and taps the button nearest to the first level.
  void LeaveTheMap() {
    const Object* map = app.Find("MapUi");
    if (!map || !map->IsActive()) return;
    const Object* first = map->Find("SafeZone/LevelList/Buttons/LevelI");
    if (!first || !first->IsActive()) {
      app.device.phone.keys.Press(Key::Escape);
      app.Step();
      return app.device.phone.keys.EndFrame();
    }
    app.Tap(Vec2{std::max(first->WorldPosition().x, 80.f), first->WorldPosition().y});
  }

  void Swipe() {
    const Object* level = app.Find("Dedoduva");
    if (!level || !level->IsActive()) return;
    const auto& root = *level->Get<DedoduvaSceneRoot>();
    const Vec2 from{static_cast<float>(chance.Next(8)), static_cast<float>(chance.Next(8))};
    const Vec2 to = from + (Happens(0.5f) ? Vec2{1, 0} : Vec2{0, 1});
    app.Press(root.GetScreenPosition(from));
    app.Step();
    app.Move(root.GetScreenPosition(to));
    app.Step();
    app.Lift(root.GetScreenPosition(to));
  }

  // Those left in the level; 0 while there is none.
  int Turns() const {
    const Object* number = app.Find("DedoduvaUI/Turns/Number");
    return number ? std::atoi(number->Get<Text>()->GetText().c_str()) : 0;
  }

  Headless app;
  Random chance;
};

// An error in the log ends the test at once.
TEST(WildPlayer, LeavesAGameThatCanBePlayed) {
  for (std::uint64_t seed = 1; seed <= 4; seed++) {
    WildPlayer player(seed);
    player.Rage(1500);
    player.CalmDown();
    EXPECT_TRUE(player.CanPlay()) << "seed " << seed;
  }
}

}  // namespace Vexo::Pimlo
