#include "start/startup_commands.h"

#include "app/core/app_info.h"
#include "app/error/global_error_handler.h"
#include "app/life/back_button_service.h"
#include "app/life/connectivity_service.h"
#include "app/life/game_context_service.h"
#include "app/life/life_cycle_service.h"
#include "app/scene/event_system_service.h"
#include "app/scene/scene_controller_service.h"
#include "app/sound/sound_service.h"
#include "app/support/customer_support_service.h"
#include "app/text/localization_service.h"
#include "platform/canvas/touches.h"
#include "start/bootstrap.h"
#include "start/error_screens.h"
#include "ui/popups/popup_stack_service.h"

namespace Vexo::Pimlo {

using namespace Platform;

void InitLifeCycleServiceCommand::ExecuteInternal() { container->Get<LifeCycleService>()->Init(); }

void InitGlobalErrorHandlerCommand::ExecuteInternal() {
  container->Get<GlobalErrorHandler>()->Init([](const LogLine& error) { ShowErrorScreen(error, true); });
}

Task<> InitBaseServicesCommand::ExecuteInternal() {
  container->Get<IConnectivityService>()->Init();
  co_return;
}

Task<> InitServicesCommandAsync::ExecuteInternal() {
  container->Get<IEventSystemService>()->Init(&Run::Current().Get<Touches>());

  auto* sceneControllerService = container->Get<SceneControllerService>();
  auto* soundService = container->Get<ISoundService>();
  sceneControllerService->Init(std::make_shared<TypeNameSceneAddressMapping>());
  sceneControllerService->AddSceneRootHook(
      [soundService](SceneRoot& root) { SetSoundServiceOnThisAndInChildren(root.Owner(), *soundService); });

  co_await container->Get<LocalizationService>()->Init();
  container->Get<PopupStackService>()->Init();
  container->Get<IBackButtonService>()->Init();
  container->Get<ICustomerSupportService>()->Init(container->Get<AppInfo>()->IsDebugMode());

  soundService->Init(*initialResources->soundManager);
  soundService->LoadLibraries(
      {initialResources->sfxLibrary, initialResources->uiLibrary, initialResources->musicLibrary});
  container->Get<LifeCycleService>()->Register(*soundService);
  container->Get<GameContextService>()->Init(initialResources->framerateView);
}

}  // namespace Vexo::Pimlo
