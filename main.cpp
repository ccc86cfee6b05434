// The game. Options:
//
//   --pictures FOLDER  runs without a window, and writes what would be seen into the folder
//   --seconds N        for so many seconds of the game; 10, if nothing is said
//   --loading-screen   stays there, for whoever works on it

#include <cstdio>
#include <cstdlib>

#include "platform/sdl/window.h"
#include "start/game_components.h"

int main(int count, char** arguments) {
  using namespace Vexo::Platform;
  WindowSetup setup{.phone = ReadPhoneFacts(count, arguments)};
  const std::vector<std::string>& options = setup.phone.arguments;
  for (std::size_t i = 0; i + 1 < options.size(); ++i) {
    if (options[i] == "--pictures") setup.pictures = options[i + 1];
    if (options[i] == "--seconds") setup.pictureSeconds = std::atof(options[i + 1].c_str());
  }
  try {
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
