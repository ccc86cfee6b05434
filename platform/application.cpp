/*
 * Passes frames to the current Run and afterwards acts on its wishes: a quit only sets a flag,
 * while a restart builds a new run and binds its parts again.
 */
#include "platform/application.h"

#include "platform/canvas/touches.h"
#include "platform/components.h"
#include "platform/inject/injector.h"
#include "platform/scene/scenes.h"

namespace Vexo {

std::filesystem::path ContentBesideProgram() {
  return std::filesystem::read_symlink("/proc/self/exe").parent_path() / "content";
}

Application::Application(Process& process) : process(process) {
  RegisterPlatformComponents();
  Open();
}

Application::~Application() = default;

void Application::Start() {
  started = true;
  run->Get<Scenes>().Start();
}

void Application::Frame(double seconds) {
  run->Frame(seconds);
  if (run->QuitWanted()) {
    over = true;
  } else if (run->RestartWanted()) {
    // The old run must go first, because the constructor of Run throws while another one exists.
    run.reset();
    Open();
    if (started) Start();
  }
}

void Application::Open() {
  run = std::make_unique<Run>();
  process.Join(*run);
  Container& container = run->Get<Container>();
  container.BindValue(run->Get<Scenes>());
  container.BindValue(run->Get<Touches>());
}

}  // namespace Vexo
