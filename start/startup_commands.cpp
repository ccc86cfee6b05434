#include "start/startup_commands.h"

#include <limits>

#include "account/logins/apple_connect_service.h"
#include "account/logins/facebook_service.h"
#include "account/notifications/local_notification_service.h"
#include "app/config/album_config_service.h"
#include "app/config/app_info.h"
#include "app/config/config_service.h"
#include "app/config/segmentation_service.h"
#include "app/config/ui_theme_service.h"
#include "app/content/remote_content_service.h"
#include "app/core/random_generator.h"
#include "app/error/crash_reporting.h"
#include "app/life/back_button_service.h"
#include "app/life/connectivity_service.h"
#include "app/life/game_context_service.h"
#include "app/life/global_error_handler.h"
#include "app/life/life_cycle_service.h"
#include "app/scene/event_system_service.h"
#include "app/scene/scene_controller_service.h"
#include "app/sound/sound_service.h"
#include "app/support/customer_support_service.h"
#include "app/text/loca_keys.h"
#include "app/text/localization_service.h"
#include "app/tracking/attribution_service.h"
#include "debug/device/test_lab_service.h"
#include "platform/base/per_process.h"
#include "platform/base/random.h"
#include "platform/canvas/touches.h"
#include "platform/device/phone.h"
#include "platform/device/preferences.h"
#include "shop/ads/ad_service.h"
#include "shop/ads/rewarded_ads_state_service.h"
#include "shop/catalogue/shop_config_service.h"
#include "shop/sales/context_sensitive_offers_service.h"
#include "shop/sales/login_bonus_state_service.h"
#include "shop/sales/shop_state_service.h"
#include "start/bootstrap.h"
#include "start/error_screens.h"
#include "state/admin/admin_commands_service.h"
#include "state/collectibles/collectible_service.h"
#include "state/collectibles/collectible_state_service.h"
#include "state/crafting/crafting_state_service.h"
#include "state/document/game_state.h"
#include "state/maps/map_state_service.h"
#include "state/maps/rested_bonus_state_service.h"
#include "state/player/game_state_info_service.h"
#include "state/player/resources_state_service.h"
#include "state/pursuits/daily_pursuit_state_service.h"
#include "state/rewards/reward_bundle_service.h"
#include "state/saving/game_state_service.h"
#include "state/saving/migration_command.h"
#include "state/tracking/progress_events.h"
#include "state/tracking/session_tracking_service.h"
#include "tutorial/tutorial_service.h"
#include "ui/popups/popup_stack_service.h"
#include "ui/popups/popup_toast_scene_controller.h"
#include "ui/transitions/transition_screen_controller.h"

namespace Vexo::Pimlo {

void InitLifeCycleServiceCommand::ExecuteInternal() { container->Get<LifeCycleService>()->Init(); }

void InitGlobalErrorHandlerCommand::ExecuteInternal() {
  container->Get<GlobalErrorHandler>()->Init([](const LogLine& error) { ShowErrorScreen(error, true); });
}

Task<> InitBaseServicesCommand::ExecuteInternal() {
  // Phones end the game between two sittings. If each start drew the same numbers, a player would meet the
  // same few rewards and pursuits for ever.
  container->Get<IRandomGenerator>()->Init(CosmeticRandom().Next(std::numeric_limits<int>::max()));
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
  co_await container->Get<ShopConfigService>()->Init();
  container->Get<AlbumConfigService>()->Init();
  container->Get<IAttributionService>()->Init(container->Get<AppInfo>()->IsDebugMode());
  container->Get<RewardBundleService>()->Init(initialResources->rewardAssetLibrary);
  container->Get<CollectibleService>()->Init();
  container->Get<IEventSystemService>()->Init(&Run::Current().Get<Touches>());

  auto* sceneControllerService = container->Get<SceneControllerService>();
  auto* soundService = container->Get<ISoundService>();
  sceneControllerService->Init(std::make_shared<TypeNameSceneAddressMapping>());
  sceneControllerService->AddSceneRootHook(
      [soundService](SceneRoot& root) { SetSoundServiceOnThisAndInChildren(root.Owner(), *soundService); });

  co_await container->Get<LocalizationService>()->Init();
  container->Get<PopupStackService>()->Init();
  container->Get<IBackButtonService>()->Init();
  container->Get<FacebookService>()->ParallelInit();
  container->Get<AppleConnectService>()->Init();
  container->Get<ICustomerSupportService>()->Init(container->Get<AppInfo>()->IsDebugMode());
  container->Get<UIThemeService>()->Init();

  soundService->Init(*initialResources->soundManager);
  soundService->LoadLibraries(
      {initialResources->sfxLibrary, initialResources->uiLibrary, initialResources->musicLibrary});
  container->Get<LifeCycleService>()->Register(*soundService);
  container->Get<GameContextService>()->Init(initialResources->framerateView,
                                             container->Get<AppInfo>()->IsDebugMode());
  container->Get<TestLabService>()->Init();
}

Task<bool> InitStateServicesCommandAsync::ExecuteInternal() {
  co_await container->Get<ISegmentationService>()->ActivateFetchedConfigs();
  auto* gameStateService = container->Get<IGameStateService>();
  gameStateService->Init();
  GameState& gameState = gameStateService->Load();
  container->Get<SessionTrackingService>()->TrackFirstTouch(gameState);
  bool needsRestart = co_await gameStateService->SynchronizeGameStates();
  if (needsRestart) co_return true;
  container->Create<MigrationCommand>()->Init(gameState).Execute();
  auto* adminCommandsService = container->Get<IAdminCommandsService>();
  co_await adminCommandsService->LoadAdminCommands();
  needsRestart = co_await adminCommandsService->ExecuteAndConsumeAdminCommands(AdminCommandContext::AppStart);
  if (needsRestart) co_return true;
  container->Get<ProgressTrackingService>()->Init();
  HandOut(gameState);
  container->Get<ShaderTimer>()->Init();
  co_return false;
}

void InitStateServicesCommandAsync::HandOut(GameState& gameState) {
  container->Get<GameStateInfoService>()->Init(gameState.info);
  container->Get<ResourcesStateService>()->Init(gameState.resources);
  container->Get<MapStateService>()->Init(gameState.maps);
  container->Get<RewardedAdsStateService>()->Init(gameState.rewardedAds);
  container->Get<DailyPursuitStateService>()->Init(gameState.dailyPursuits);
  container->Get<CraftingStateService>()->Init(gameState.crafting);
  container->Get<CollectibleStateService>()->Init(gameState.crafting);
  container->Get<ShopStateService>()->Init(gameState.shop);
  container->Get<LoginBonusStateService>()->Init(gameState.loginBonus);
  container->Get<ContextSensitiveOffersService>()->Init(gameState.shop.contextSensitiveOffers);
  container->Get<RestedBonusStateService>()->Init(gameState.restedBonusState);
}

static PerProcess<bool> knowsOfFullDisk;

// Tells the player once when what they win is not saved, since only they can make room on the phone.
static Task<> WarnOfFullDisk(Container* container) {
  constexpr float secondsBetweenLooks = 4;
  for (int failures = 0; failures < 2;) {
    co_await Seconds(secondsBetweenLooks);
    failures = container->Get<Preferences>()->IsFailing() ? failures + 1 : 0;
  }
  while (!container->Get<TransitionScreenController>()->IsClear()) co_await NextFrame();
  if (std::exchange(*knowsOfFullDisk, true)) co_return;
  co_await ShowToast(container->Get<SceneControllerService>(), LocaKeys::Toast_Not_Saved);
}

Task<> InitStateDependentServicesCommandAsync::ExecuteInternal() {
  co_await EndOfFrame();
  WarnOfFullDisk(container).Detach();
  container->Get<LocalNotificationService>()->Init().Detach();
  container->Get<AdService>()->Init();
  co_await container->Get<TutorialService>()->Init();
}

void StartSessionCommand::ExecuteInternal() { container->Get<SessionTrackingService>()->StartSession(); }

}  // namespace Vexo::Pimlo
