#include "platform/sdl/window.h"

#include <SDL2/SDL.h>
#include <gmock/gmock.h>

#include "platform/headless/headless.h"
#include "start/game_components.h"

namespace Vexo {
namespace {

using testing::IsEmpty;

// The real window without a display. Mouse and keys reach it as the system's events.
class WindowTest : public testing::Test {
 protected:
  void Frames(int count) {
    for (int i = 0; i < count; i++) window.Frame();
  }
  // The point counts from the upper left corner of the window.
  static void Click(int x, int y) {
    for (const bool isDown : {true, false}) {
      SDL_Event event{.button = {.type = isDown ? SDL_MOUSEBUTTONDOWN : SDL_MOUSEBUTTONUP,
                                 .button = SDL_BUTTON_LEFT,
                                 .state = static_cast<Uint8>(isDown ? SDL_PRESSED : SDL_RELEASED),
                                 .x = x,
                                 .y = y}};
      SDL_PushEvent(&event);
    }
  }
  static void PressEscape() {
    SDL_Event event{.key = {.type = SDL_KEYDOWN, .keysym = {.sym = SDLK_ESCAPE}}};
    SDL_PushEvent(&event);
  }

  LogBook log;
  // The game takes the middle 720 pixels of this window.
  Window window{(Pimlo::RegisterGameComponents(),
                 WindowSetup{.keepsNothing = true, .pictureSize = {1600, 960}, .isUnattended = true})};
};

TEST_F(WindowTest, TheHelpPageClosesWithItsButtonOrTheBackKey) {
  LocalSupportDesk& desk = window.process.services.supportDesk;
  const Keys& keys = window.process.device.phone.keys;
  int closings = 0;
  desk.sessionEnded.Add([&] { closings++; });
  desk.Install("", "", "", {});

  desk.ShowQuestions({});
  Frames(2);
  Click(800, 480);
  Frames(4);
  EXPECT_EQ(closings, 0);
  // The page grows with its text, so its button is looked for from the foot of the window up.
  for (int y = 940; closings == 0 && y > 480; y -= 20) {
    Click(800, y);
    Frames(4);
  }
  EXPECT_EQ(closings, 1);
  EXPECT_THAT(log.Lines(LogKind::Error), IsEmpty());

  desk.ShowQuestions({});
  Frames(2);
  PressEscape();
  Frames(4);
  EXPECT_EQ(closings, 2);
  EXPECT_FALSE(keys.IsHeld(Key::Escape)) << "the game behind the page must not get the key";

  PressEscape();
  Frames(1);
  EXPECT_TRUE(keys.IsHeld(Key::Escape));
}

}  // namespace
}  // namespace Vexo
