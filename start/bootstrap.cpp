#include "start/bootstrap.h"

#include <fmt/format.h>

#include "app/config/app_info.h"
#include "app/config/notes_ab_test.h"
#include "app/config/segmentation_service.h"
#include "app/content/remote_content_service.h"
#include "app/error/crash_reporting.h"
#include "app/life/global_error_handler.h"
#include "app/life/reload_application_command.h"
#include "debug/commands/activate_debug_controller.h"
#include "debug/device/run_test_lab_command.h"
#include "platform/async/run.h"
#include "platform/base/log.h"
#include "platform/device/clock.h"
#include "platform/device/phone.h"
#include "platform/scene/scenes.h"
#include "start/bindings.h"
#include "start/error_screens.h"
#include "start/startup_checks.h"
#include "start/startup_commands.h"
#include "state/rewards/reward_asset_library.h"
#include "state/seams/navigator.h"
#include "ui/transitions/transition_screen_controller.h"

namespace Vexo::Pimlo {

void InitialResources::Fields(FieldVisitor& f) {
  f.Each(NAMED(soundManager, musicLibrary, uiLibrary, sfxLibrary, rewardAssetLibrary, framerateView,
               loadingScreenView, irisFadeView));
}

// Tells in the log how long each step took.
class Stopwatch {
 public:
  explicit Stopwatch(const Clock& clock) : clock(clock), last(clock.RealTime()) {}

  void Note(std::string_view step) {
    const double now = clock.RealTime();
    LogInfo(fmt::format("Start-up: {:.0f} ms for {}", (now - last) * 1000, step));
    last = now;
  }

 private:
  const Clock& clock;
  double last;
};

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
  const ErrorText error = DescribeError(CauseOf(failure));
  ShowErrorScreen({LogKind::Exception, error.message, error.stack}, false);
  if (auto* crashlyticsService = container.TryGet<ICrashlyticsService>())
    crashlyticsService->LogException(error);
  co_return false;
}

Task<> Bootstrap::Start() {
  Container& container = Run::Current().Get<Container>();
  Stopwatch stopwatch(*container.Get<Clock>());
  const bool canShowErrors = co_await StartGuarded();
  if (!canShowErrors) co_return;
  container.Get<TransitionScreenController>()->Init(*initialResources->loadingScreenView,
                                                    *initialResources->irisFadeView);
  stopwatch.Note("the bindings and the loading screen");
  co_await container.Create<TryAuthenticateUserCommandAsync>()->Execute();
  stopwatch.Note("the sign-in");
  co_await container.Create<InitBaseServicesCommand>()->Execute();
  stopwatch.Note("the configuration");
  container.Create<CheckAssetBundleCompabilityCommand>()->Execute();
  if (container.Get<AppInfo>()->Instance().isOtaEnabled)
    co_await container.Get<RemoteContentService>()->UnpackStreamingContent();
  stopwatch.Note("the content that came along");
  co_await container.Create<InitServicesCommandAsync>()->Init(initialResources).Execute();
  stopwatch.Note("the services");
  co_await container.Create<CheckForForceUpdateCommandAsync>()->Execute();
  stopwatch.Note("the update offer");
  container.Create<AppTrackingTransparencyCommand>()->Execute();
  const bool needsRestart = co_await container.Create<InitStateServicesCommandAsync>()->Execute();
  if (needsRestart) co_return container.Create<ReloadApplicationCommand>()->Execute();
  stopwatch.Note("the saved game");
  co_await container.Create<InitStateDependentServicesCommandAsync>()->Execute();
  if (auto* gesture = container.Get<ActivateDebugController>(); gesture->IsAllowed()) gesture->Init();
  container.Create<StartSessionCommand>()->Execute();
  co_await container.Create<RunTestLabCommand>()->Execute();
  if (Run::Current().RestartWanted()) co_return;
  SetNotesABTestActive(container.Get<ISegmentationService>()->IsABTestActive("ZeroNotesTest"));
  hasStarted = true;
  const bool hasOtherScreen = co_await container.Create<DebugTryLoadCommandAsync>()->Execute();
  if (!hasOtherScreen && !container.Get<Phone>()->facts.HasArgument("--loading-screen"))
    container.Get<INavigator>()->LoadMap(TransitionScreenType::LoadingScreen).Detach();
}

bool HasGameStarted() {
  if (Run::Current().RestartWanted()) return false;
  for (const Object* root : Run::Current().Get<Scenes>().First().Roots())
    if (const auto* bootstrap = root->FindBelow<Bootstrap>()) return bootstrap->HasStarted();
  return false;
}

}  // namespace Vexo::Pimlo
