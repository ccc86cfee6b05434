#include "start/bootstrap.h"

#include "app/error/crash_reporting.h"
#include "platform/async/run.h"
#include "start/bindings.h"
#include "start/startup_commands.h"

namespace Vexo::Pimlo {

using namespace Platform;

void InitialResources::Fields(FieldVisitor& f) {
  f("soundManager", soundManager);
  f("musicLibrary", musicLibrary);
  f("uiLibrary", uiLibrary);
  f("sfxLibrary", sfxLibrary);
}

Task<> Bootstrap::Start() {
  Container& container = Run::Current().Get<Container>();
  container.Create<BindDependenciesCommand>()->Execute();
  co_await container.Get<ICrashlyticsService>()->Init();
  container.Create<InitLifeCycleServiceCommand>()->Execute();

  co_await container.Create<InitServicesCommandAsync>()->Init(initialResources).Execute();
}

}  // namespace Vexo::Pimlo
