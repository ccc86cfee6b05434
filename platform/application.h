#pragma once

#include <filesystem>
#include <memory>

#include "platform/async/run.h"
#include "platform/process.h"

namespace Vexo::Platform {

// Where the build puts the content: beside the program.
std::filesystem::path ContentBesideProgram();

// One run after another, on a process that outlives them. The window drives it and shows it; tests drive it
// through Headless.
class Application {
 public:
  explicit Application(Process& process);
  ~Application();

  // Begins the game with the first scene, now and after every restart.
  void Start();
  // `seconds` after the last one. A restart or the end follow when it is over.
  void Frame(double seconds);
  bool IsOver() const { return over; }

 private:
  void Open();

  Process& process;
  std::unique_ptr<Run> run;
  bool started = false;
  bool over = false;
};

}  // namespace Vexo::Platform
