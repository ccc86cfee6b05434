#include "start/startup_commands.h"

#include "app/config/album_config_service.h"
#include "app/config/app_info.h"
#include "app/config/config_service.h"
#include "app/config/segmentation_service.h"
#include "app/config/ui_theme_service.h"
#include "app/content/remote_content_service.h"
#include "app/error/crash_reporting.h"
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
#include "app/tracking/attribution_service.h"
#include "platform/canvas/touches.h"
#include "platform/device/phone.h"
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
  co_await container->Get<ISegmentationService>()->Init();
  auto* configService = container->Get<IConfigService>();
  co_await configService->Init();

  const ContentConfiguration configuration = ContentConfiguration::Load(*container->Get<Content>());
  const CatalogTable catalogs = configService->GetCatalogsFileNames(container->Get<Phone>()->facts.platform);
  const bool showDownloadInfo = container->Get<AppInfo>()->IsIntegrationBuild();
  auto* crashlyticsService = container->Get<ICrashlyticsService>();
  container->Get<RemoteContentService>()->Init(
      configuration, catalogs, showDownloadInfo,
      [crashlyticsService](const ErrorText& error) { crashlyticsService->LogException(error); });
}

Task<> InitServicesCommandAsync::ExecuteInternal() {
  container->Get<AlbumConfigService>()->Init();
  container->Get<IAttributionService>()->Init(container->Get<AppInfo>()->IsDebugMode());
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
  container->Get<UIThemeService>()->Init();

  soundService->Init(*initialResources->soundManager);
  soundService->LoadLibraries(
      {initialResources->sfxLibrary, initialResources->uiLibrary, initialResources->musicLibrary});
  container->Get<LifeCycleService>()->Register(*soundService);
  container->Get<GameContextService>()->Init(initialResources->framerateView);
}

Task<> InitStateServicesCommandAsync::ExecuteInternal() {
  co_await container->Get<ISegmentationService>()->ActivateFetchedConfigs();
  container->Get<ShaderTimer>()->Init();
}

}  // namespace Vexo::Pimlo
