/*
 * Fills the container with the services of the application. A plain Bind registers a class under
 * its own type, while Bind with To lets users ask for one type and get the chosen implementation.
 * Replacing an implementation is therefore a change of one line here.
 */
#include "app/app_setup.h"

#include "app/account/authentication_service.h"
#include "app/config/album_config_service.h"
#include "app/config/app_info.h"
#include "app/config/config_service.h"
#include "app/config/segmentation_service.h"
#include "app/config/ui_theme_service.h"
#include "app/content/remote_content_service.h"
#include "app/core/game_settings.h"
#include "app/core/random_generator.h"
#include "app/core/time_service.h"
#include "app/error/crash_reporting.h"
#include "app/life/back_button_service.h"
#include "app/life/connectivity_service.h"
#include "app/life/game_context_service.h"
#include "app/life/global_error_handler.h"
#include "app/life/life_cycle_service.h"
#include "app/life/reload_application_command.h"
#include "app/notifications/notification_service.h"
#include "app/scene/event_system_service.h"
#include "app/scene/scene_controller_service.h"
#include "app/sound/sound_service.h"
#include "app/support/customer_support_service.h"
#include "app/text/localization_service.h"
#include "app/tracking/attribution_service.h"
#include "app/tracking/map_flow_timer.h"
#include "app/tracking/tracking_service.h"

namespace Vexo::Pimlo {

void BindAppServices(Container& container) {
  container.Bind<AppInfo>();
  container.Bind<GameSettings>();
  container.Bind<RestartDisposals>();
  container.Bind<GlobalErrorHandler>();
  container.Bind<ICrashlyticsService>().To<FirebaseCrashlyticsService>();
  // It needs TrackingService and ICustomerSupportService, which are bound further down, so ask the
  // container for it only after this function has returned.
  container.Bind<IAuthenticationService>().To<FirebaseAuthenticationService>();
  container.Bind<IConnectivityService>().To<FirebaseConnectivityService>();
  // RemoteConfigService builds on ResourcesConfigService, which could be bound here instead. The
  // game would then use just the bundled set, and HasNewUpdate would answer false.
  container.Bind<IConfigService>().To<RemoteConfigService>();
  container.Bind<RemoteContentService>();
  container.Bind<ISegmentationService>().To<FirebaseSegmentationService>();
  container.Bind<IEventSystemService>().To<EventSystemService>();
  container.Bind<IBackButtonService>().To<BackButtonService>();
  container.Bind<IRandomGenerator>().To<RandomGenerator>();
  container.Bind<LifeCycleService>();
  container.Bind<LocalizationService>();
  // Binding does not fill its list of maps. Until Init has been called, FirstAvailableMapConfig
  // throws.
  container.Bind<AlbumConfigService>();
  container.Bind<SceneControllerService>();
  container.Bind<ISoundService>().To<SoundService>();
  container.Bind<TimeService>();
  container.Bind<ShaderTimer>();
  container.Bind<GameContextService>();
  container.Bind<UIThemeService>();
  container.Bind<NotificationService>();
  container.Bind<TrackingService>().To<FirebaseAnalyticsService>();
  container.Bind<IAttributionService>().To<AppsFlyerAttributionService>();
  container.Bind<MapFlowTimer>();
  container.Bind<ICustomerSupportService>().To<HelpshiftCustomerSupportService>();
}

}  // namespace Vexo::Pimlo
