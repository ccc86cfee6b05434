#include "start/bindings.h"

#include "app/core/app_info.h"
#include "app/core/game_settings.h"
#include "app/error/crash_reporting.h"
#include "app/life/back_button_service.h"
#include "app/life/life_cycle_service.h"
#include "app/scene/event_system_service.h"
#include "app/scene/scene_controller_service.h"
#include "app/sound/sound_service.h"
#include "app/support/customer_support_service.h"
#include "app/text/localization_service.h"
#include "ui/popups/popup_stack_service.h"

namespace Vexo::Pimlo {

void BindDependenciesCommand::ExecuteInternal() {
  container->Bind<AppInfo>();
  container->Bind<GameSettings>();
  container->Bind<ICrashlyticsService>().To<FirebaseCrashlyticsService>();
  container->Bind<IEventSystemService>().To<EventSystemService>();
  container->Bind<IBackButtonService>().To<BackButtonService>();
  container->Bind<LifeCycleService>();
  container->Bind<LocalizationService>();
  container->Bind<SceneControllerService>();
  container->Bind<PopupStackService>();
  container->Bind<ISoundService>().To<SoundService>();
  container->Bind<ICustomerSupportService>().To<HelpshiftCustomerSupportService>();
}

}  // namespace Vexo::Pimlo
