#pragma once

#include <filesystem>
#include <memory>

#include "platform/async/run.h"
#include "platform/process.h"

namespace Vexo {

// Returns the folder beside the program into which the build puts the content.
std::filesystem::path ContentBesideProgram();

// Runs the game frame by frame, and replaces the Run with a new one when the game restarts. The window drives
// it, and tests drive it through Headless.
class Application {
 public:
  explicit Application(Process& process);
  ~Application();

  // Starts the game with its first scene, now and after every restart.
  void Start();
  // Runs one frame; `seconds` is the time since the last one. A requested restart or quit happens after it.
  void Frame(double seconds);
  bool IsOver() const { return over; }

 private:
  void Open();

  Process& process;
  std::unique_ptr<Run> run;
  bool started = false;
  bool over = false;
};

}  // namespace Vexo
