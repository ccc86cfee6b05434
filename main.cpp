// The game. `play --help` lists its options.

#include <cstdio>

#include "platform/sdl/window.h"
#include "start/game_components.h"
#include "tools/command_line/command_line.h"

using namespace Vexo::Platform;

static WindowSetup ReadSetup(int count, char** arguments) {
  WindowSetup setup{.phone = ReadPhoneFacts(count, arguments)};
  bool isAmongFacts = false;  // the game itself looks for these flags among the phone's facts
  int scenario = 0;           // and the embedded test farm for this number
  Vexo::CommandLine line("The Travelling Paper Theatre.");
  line.Add("--folder", setup.folder, "Keep everything there, instead of among the user's data");
  line.Add("--pictures", setup.pictures,
           "Run without a window, and write what would be seen into this folder");
  line.Add("--seconds", setup.pictureSeconds, "How many seconds of the game the pictures show", {.least = 0});
  line.Add("--loading-screen", isAmongFacts, "Stay on the loading screen, to work on it");
  line.Add("--no-tutorials", isAmongFacts, "Leave the tutorials out");
  line.Add("--editor", isAmongFacts, "Run as on a developer's desk");
  line.Add("--scenario", scenario, "Run this device test, as a test farm would ask for it", {.least = 0});
  line.Parse(count, arguments);
  return setup;
}

int main(int count, char** arguments) {
  try {
    const WindowSetup setup = ReadSetup(count, arguments);
    Vexo::Pimlo::RegisterGameComponents();
    Window window(setup);
    window.application->Start();
    while (window.Frame()) {
    }
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
