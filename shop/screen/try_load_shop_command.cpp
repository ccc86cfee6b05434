#include "shop/screen/try_load_shop_command.h"

#include "app/life/connectivity_service.h"
#include "app/scene/event_system_service.h"
#include "app/scene/scene_controller_service.h"
#include "app/text/loca_keys.h"
#include "platform/async/run.h"
#include "shop/catalogue/shop_config_service.h"
#include "shop/sales/context_sensitive_offers_service.h"
#include "shop/sales/shop_messages.h"
#include "shop/screen/shop_scene_controller.h"
#include "state/maps/unlocking_service.h"
#include "state/tracking/shared_tracking_command.h"
#include "ui/popups/blocking_overlay_scene_controller.h"
#include "ui/popups/popup_message_scene_controller.h"

namespace Vexo::Pimlo {

ENUMERATION(ShopRejection, Plain, Unknown, Uninitialized, Locked, AlreadyOpen);

namespace {

class TrackingShopErrorCommand final : public PimloSharedTrackingCommand {
 public:
  void Inject(Injector& i) override {
    PimloSharedTrackingCommand::Inject(i);
    i(shopStateService, store);
  }
  void Init(ShopSource source, ShopRejection rejection) {
    SetEventId("shop_error");
    AddGlobalPlayerProgressionParameters();
    AddTrackingParameter("source", source);
    AddTrackingParameter("shop_init_state", shopStateService->InitState());
    AddTrackingParameter("purchase_init_state", store->InitState());
    AddTrackingParameter("rejection", rejection);
  }

 private:
  ShopStateService* shopStateService = nullptr;
  IPurchaseController* store = nullptr;
};

}  // namespace

Task<> TryLoadShopCommandAsync::ExecuteInternal() {
  if (!unlockingService->IsFeatureUnlocked(FeatureConst::Shop))
    co_return trackingService->Send<TrackingShopErrorCommand>(shopSource, ShopRejection::Locked);

  if (!shopConfigService->IsFetched() && !connectivityService->IsOnline())
    co_return co_await Refuse(LocaKeys::PopupMessage_Body_Offline);
  const auto fetchLate = [this] { return FetchCatalogueLate(); };
  if (!shopConfigService->IsFetched()) co_await RunBehindBlockingOverlay(container, fetchLate);

  if (shopStateService->InitState() == ShopInitState::Uninitialized) {
    trackingService->Send<TrackingShopErrorCommand>(shopSource, ShopRejection::Uninitialized);
    co_return co_await Refuse(ReasonForClosedShop());
  }
  if (shopStateService->InitState() == ShopInitState::PendingPurchases)
    co_await container->Create<ProcessRestoredPurchasesCommandAsync>()->Execute();
  if (!connectivityService->IsOnline()) co_return co_await Refuse(LocaKeys::PopupMessage_Body_Offline);
  if (sceneControllerService->GetActiveSceneController<ShopSceneController>())
    co_return trackingService->Send<TrackingShopErrorCommand>(shopSource, ShopRejection::AlreadyOpen);

  auto* shop = co_await sceneControllerService->OpenAsync<ShopSceneController>();
  if (!shop->IsSceneRootActive()) shop->Show(shopSource);
}

// A game that was started without a connection has no catalogue yet.
Task<> TryLoadShopCommandAsync::FetchCatalogueLate() {
  constexpr float secondsForStore = 2;
  const OnLeave blocked = container->Get<IEventSystemService>()->BlockInput();
  co_await shopConfigService->FetchAsync();
  container->Get<ContextSensitiveOffersService>()->UpdateConfig();
  co_await WhenAny(shopStateService->UpdateConfig(), Seconds(secondsForStore));
}

std::string TryLoadShopCommandAsync::ReasonForClosedShop() const {
  if (!shopConfigService->IsFetched()) return std::string(LocaKeys::PopupMessage_Body_Offline);
  if (!shopConfigService->Config().IsValid())
    return std::string(LocaKeys::PopupMessage_Body_NoProductsAvailable);
  return ToErrorBodyTextKey(store->InitState());
}

Task<> TryLoadShopCommandAsync::Refuse(std::string_view bodyKey) {
  return ShowMessage(sceneControllerService, LocaKeys::PopupMessage_Title_TempError, bodyKey);
}

}  // namespace Vexo::Pimlo
