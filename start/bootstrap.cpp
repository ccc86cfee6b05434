#include "start/bootstrap.h"

#include "app/content/remote_content_service.h"
#include "app/core/app_info.h"
#include "app/error/crash_reporting.h"
#include "app/error/global_error_handler.h"
#include "platform/async/run.h"
#include "platform/device/phone.h"
#include "puzzle/scene/dedoduva_scene_controller.h"
#include "start/bindings.h"
#include "start/error_screens.h"
#include "start/startup_checks.h"
#include "start/startup_commands.h"
#include "ui/transitions/transition_screen_controller.h"

namespace Vexo::Pimlo {

using namespace Platform;

void InitialResources::Fields(FieldVisitor& f) {
  f("soundManager", soundManager);
  f("musicLibrary", musicLibrary);
  f("uiLibrary", uiLibrary);
  f("sfxLibrary", sfxLibrary);
  f("framerateView", framerateView);
  f("loadingScreenView", loadingScreenView);
  f("irisFadeView", irisFadeView);
}

Task<bool> Bootstrap::StartGuarded() {
  Container& container = Run::Current().Get<Container>();
  std::exception_ptr failure;
  try {
    container.Create<BindDependenciesCommand>()->Execute();
    co_await container.Get<ICrashlyticsService>()->Init();
    container.Create<InitLifeCycleServiceCommand>()->Execute();
    container.Create<InitGlobalErrorHandlerCommand>()->Execute();
    co_return true;
  } catch (...) {
    failure = std::current_exception();
  }
  const ErrorText error = DescribeError(failure);
  ShowErrorScreen({LogKind::Exception, error.message, error.stack}, false);
  if (auto* crashlyticsService = container.Get<ICrashlyticsService>())
    crashlyticsService->LogException(error);
  co_return false;
}

Task<> Bootstrap::Start() {
  if (!co_await StartGuarded()) co_return;
  Container& container = Run::Current().Get<Container>();
  container.Get<TransitionScreenController>()->Init(*initialResources->loadingScreenView,
                                                    *initialResources->irisFadeView);
  co_await container.Create<TryAuthenticateUserCommandAsync>()->Execute();
  co_await container.Create<InitBaseServicesCommand>()->Execute();
  container.Create<CheckAssetBundleCompabilityCommand>()->Execute();
  if (container.Get<AppInfo>()->Instance().isOtaEnabled)
    co_await container.Get<RemoteContentService>()->UnpackStreamingContent();
  co_await container.Create<InitServicesCommandAsync>()->Init(initialResources).Execute();
  co_await container.Create<CheckForForceUpdateCommandAsync>()->Execute();
  co_await container.Create<InitStateServicesCommandAsync>()->Execute();
  if (!container.Get<Phone>()->facts.HasArgument("--loading-screen"))
    container.Create<PlayLevelsCommandAsync>()->Execute().Detach();
}

}  // namespace Vexo::Pimlo
