#include "start/bindings.h"

#include "account/account_setup.h"
#include "app/app_setup.h"
#include "app/life/back_button_service.h"
#include "app/life/connectivity_service.h"
#include "app/life/global_error_handler.h"
#include "app/life/life_cycle_service.h"
#include "app/life/reload_application_command.h"
#include "app/scene/scene_controller_service.h"
#include "app/support/customer_support_service.h"
#include "debug/debug_setup.h"
#include "map/map_setup.h"
#include "shop/ads/ad_service.h"
#include "shop/ads/rewarded_ads_state_service.h"
#include "shop/shop_setup.h"
#include "start/navigator.h"
#include "state/saving/game_state_service.h"
#include "state/seams/tutorial_service.h"
#include "state/state_setup.h"
#include "state/tracking/session_tracking_service.h"
#include "tutorial/tutorial_setup.h"
#include "ui/ui_setup.h"

namespace Vexo::Pimlo {

template <class Service>
static std::function<void()> DisposalOf(Container* container) {
  return [container] { container->Get<Service>()->Dispose(); };
}

void BindDependenciesCommand::ExecuteInternal() {
  BindAppServices(*container);
  BindUiServices(*container);
  BindStateServices(*container);
  BindShopServices(*container);
  BindAccountServices(*container);
  BindMapServices(*container);
  BindTutorialServices(*container);
  BindDebugServices(*container);
  container->Bind<INavigator>().To<Navigator>();

  // A restart disposes these services, in this order.
  RestartDisposals& disposals = *container->Get<RestartDisposals>();
  disposals.Add([container = container] { container->Get<ITutorialService>()->AbortCurrentTutorial(); });
  disposals.Add(DisposalOf<SceneControllerService>(container));
  disposals.Add(DisposalOf<SessionTrackingService>(container));
  disposals.Add(DisposalOf<LifeCycleService>(container));
  disposals.Add(DisposalOf<IBackButtonService>(container));
  disposals.Add(DisposalOf<GlobalErrorHandler>(container));
  disposals.Add(DisposalOf<ICustomerSupportService>(container));
  disposals.Add(DisposalOf<IConnectivityService>(container));
  disposals.Add(DisposalOf<IGameStateService>(container));
  disposals.Add(DisposalOf<AdService>(container));
  disposals.Add(DisposalOf<RewardedAdsStateService>(container));
}

}  // namespace Vexo::Pimlo
