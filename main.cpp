// The game. `play --help` lists its options.

#include <fmt/format.h>

#include "platform/base/text.h"
#include "platform/sdl/window.h"
#include "start/game_components.h"
#include "tools/command_line/command_line.h"

using namespace Vexo;

static WindowSetup ReadSetup(int count, char** arguments) {
  WindowSetup setup{.phone = ReadPhoneFacts(count, arguments)};
  bool isAmongFacts = false;  // The game itself looks for these flags among the phone's facts.
  std::optional<int> scenario;
  Vexo::CommandLine line("The Travelling Paper Theatre.");
  line.Add("--folder", setup.folder, "Keep everything there, instead of among the user's data");
  line.Add("--pictures", setup.pictures,
           "Run without a window, and write what would be seen into this folder");
  line.Add("--seconds", setup.pictureSeconds, "How many seconds of the game the pictures show", {.least = 0});
  line.Add("--loading-screen", isAmongFacts, "Stay on the loading screen, to work on it");
  line.Add("--no-tutorials", isAmongFacts, "Leave the tutorials out");
  line.Add("--editor", isAmongFacts, "Begin in debug mode, which the key D switches off and on");
  line.Add("--scenario", scenario,
           "Run a device test without a window: 1 measures the start, 2 takes a picture of every level, "
           "3 to 11 do that for one location",
           {.least = 0});
  line.Parse(count, arguments);
  if (!scenario) return setup;

  // The farm finds the number in this form, however it was written.
  setup.phone.arguments.insert(setup.phone.arguments.end(), {"--scenario", std::to_string(*scenario)});
  setup.isUnattended = true;
  // A scenario changes the saved game, so it keeps away from the player's own.
  if (setup.folder.empty()) setup.folder = MakeTemporaryFolder();
  fmt::print("The results go to {}\n", setup.folder.string());
  return setup;
}

// Does what a farm does: runs the game until the test is complete, but not for ever. Returns the exit status.
static int RunScenario(Window& window) {
  constexpr double patience = 3600;  // in seconds of the game
  const LocalTestFarm& farm = window.process.services.testFarm;
  while (!farm.IsComplete() && window.process.services.common.Time().RealTime() < patience &&
         window.Frame()) {
  }
  fmt::print("{}\n", farm.IsComplete() ? Trim(farm.Results()) : "The scenario has not come to its end.");
  return farm.HasPassed() ? 0 : 1;
}

int main(int count, char** arguments) {
  try {
    const WindowSetup setup = ReadSetup(count, arguments);
    Vexo::Pimlo::RegisterGameComponents();
    Window window(setup);
    window.application->Start();
    if (setup.isUnattended) return RunScenario(window);
    while (window.Frame()) {
    }
  } catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
  }
}
