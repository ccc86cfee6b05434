#include "map/flow/enter_map_flow_command.h"

#include "account/notifications/push_notification_service.h"
#include "app/config/app_info.h"
#include "app/config/config_service.h"
#include "app/support/customer_support_service.h"
#include "app/tracking/map_flow_timer.h"
#include "hud/bar/hud_scene_controller.h"
#include "map/flow/return_to_map.h"
#include "map/popups/update_note.h"
#include "map/screen/map_scene_controller.h"
#include "map/screen/map_ui_scene_controller.h"
#include "map/screen/navigation_button_view.h"
#include "shop/offers/reach_level_offer_command.h"
#include "shop/sales/purchase_commands.h"
#include "state/admin/admin_commands_service.h"
#include "state/levels/dedoduva_session.h"
#include "state/maps/map_state_service.h"
#include "state/saving/game_state_service.h"
#include "ui/popups/blocking_overlay_scene_controller.h"

namespace Vexo::Pimlo {

// These tutorials point at the bottom bar, which a popup or a key sight may still keep hidden.
static Task<> TriggerTutorialAtRest(MapUiSceneController* mapUi, ITutorialService* tutorialService,
                                    int globalLevelNumber) {
  while (!mapUi->IsAtRest()) co_await NextFrame();
  const MapUiElementsController& bar = mapUi->NavigationBar();
  EnterMapFlowTutorialInData arrived;
  arrived.globalLevelNumber = globalLevelNumber;
  arrived.craftingButton = bar.GetNavigationButtonView(NavigationBarButtonType::Crafting).button;
  arrived.shopButton = bar.GetNavigationButtonView(NavigationBarButtonType::Shop).button;
  tutorialService->TriggerTutorial(arrived);
}

void EnterMapFlowCommandAsync::Inject(Injector& i) {
  i(container, map, mapUi, hud, mapFlowTimer, mapStateService, gameStateService, adminCommandsService,
    customerSupportService, tutorialService);
}

Task<bool> EnterMapFlowCommandAsync::ExecuteInternal() {
  const CancelToken visit = mapUi->lifetime.Token();
  mapFlowTimer->BeginArrival();
  const OnLeave timed([this] { mapFlowTimer->EndArrival(); });
  co_await ProcessSession();

  // The input gate is open between the steps, so the player may have left the map. The remaining steps then
  // wait for the next arrival.
  if (visit.IsCancelled()) co_return false;
  mapFlowTimer->CheckSeconds("Game State");
  // The synchronisation closes the input gate. When the database is slow, the overlay asks the player to
  // wait.
  if (!skipSync) co_await RunBehindBlockingOverlay(container, [this] { return Synchronize(); });
  if (needsRestart) co_return true;
  if (visit.IsCancelled()) co_return false;
  // An operator's gift or paid goods that are given before the synchronisation would go with a game that is
  // given up in it.
  mapFlowTimer->CheckSeconds("Admin Commands");
  needsRestart = co_await adminCommandsService->ExecuteAndConsumeAdminCommands(AdminCommandContext::Map);
  if (needsRestart) co_return true;
  if (!visit.IsCancelled()) co_await DeliverPurchasesOrStartPush();
  if (!skipPopups && !visit.IsCancelled()) co_await ShowUpdateNoteAndOffer();
  if (visit.IsCancelled()) co_return false;

  if (!skipSync) mapUi->lifetime.Run(SynchronizeAfterAbsences(container));
  customerSupportService->RequestUnreadMessageCount();
  mapUi->lifetime.Run(
      TriggerTutorialAtRest(mapUi, tutorialService, mapStateService->CurrentGlobalLevelNumber()));
  co_return false;
}

Task<> EnterMapFlowCommandAsync::ProcessSession() {
  const std::shared_ptr<DedoduvaSession> session = GetCurrentDedoduvaSession(*container);
  container->Unbind<DedoduvaSession>();
  hasSession = session != nullptr;
  // After a level the star counter must not be updated yet: it shows the old amount until the stars have
  // flown in.
  hud->TryPlayShowGroupAnimation(map->HudGroupType(), !hasSession);
  mapFlowTimer->CheckSeconds("Process Session");
  return mapUi->EnterMapFlow(session);
}

Task<> EnterMapFlowCommandAsync::DeliverPurchasesOrStartPush() {
  mapFlowTimer->CheckSeconds("pending purch?");
  if (container->Get<ShopStateService>()->InitState() == ShopInitState::PendingPurchases) {
    co_await container->Create<ProcessRestoredPurchasesCommandAsync>()->Execute();
    co_return mapFlowTimer->ResetSeconds("Mapflow: Reset seconds for pending purchases");
  }
  if (!hasSession) TryStartPushNotifications();
}

void EnterMapFlowCommandAsync::TryStartPushNotifications() {
  const int minLevel =
      container->Get<IConfigService>()->GetConfig().globalConstants.pushNotificationsMinLevel;
  const bool isRelease = container->Get<AppInfo>()->Instance().buildEnvironment == BuildEnvironment::Release;
  if (isRelease && mapStateService->LatestGlobalLevelNumber() >= minLevel)
    container->Get<IPushNotificationService>()->TryInit();
}

Task<> EnterMapFlowCommandAsync::Synchronize() {
  needsRestart = co_await gameStateService->SynchronizeGameStates();
  if (mapFlowTimer->didShowSyncPopup) mapFlowTimer->ResetSeconds("Mapflow: Seconds reset for sync popup");
}

Task<> EnterMapFlowCommandAsync::ShowUpdateNoteAndOffer() {
  mapFlowTimer->CheckSeconds("Update or offer");
  if (!hasSession) co_await container->Create<CheckUpdateNoteCommand>()->Execute();
  co_await container->Create<ReachLevelOfferCommand>()->Execute();
}

}  // namespace Vexo::Pimlo
