#include "shop/sales/purchase_commands.h"

#include <fmt/format.h>

#include "app/core/amounts.h"
#include "app/error/crash_reporting.h"
#include "app/life/connectivity_service.h"
#include "app/scene/event_system_service.h"
#include "app/scene/scene_controller_service.h"
#include "app/sound/sound_keys.h"
#include "app/sound/sound_service.h"
#include "app/text/loca_keys.h"
#include "app/text/localization_service.h"
#include "app/tracking/attribution_service.h"
#include "platform/async/run.h"
#include "platform/device/phone.h"
#include "platform/services/in_time.h"
#include "shop/catalogue/shop_config_service.h"
#include "shop/sales/delivery_service.h"
#include "shop/sales/shop_messages.h"
#include "state/tracking/shared_tracking_command.h"
#include "ui/popups/blocking_overlay_scene_controller.h"
#include "ui/popups/popup_message_scene_controller.h"
#include "ui/popups/popup_toast_scene_controller.h"

namespace Vexo::Pimlo {

namespace {

// Sends "purchase_result". A success also goes to the attribution service.
class TrackingPurchaseCommand final : public PimloSharedTrackingCommand {
 public:
  void Inject(Injector& i) override {
    PimloSharedTrackingCommand::Inject(i);
    i(store, phone, attributionService);
  }
  void Init(PurchaseResult purchaseResult, const std::string& id, const IShopScreen* shop) {
    result = purchaseResult;
    productId = id;
    price = store->MetaData(id).value_or(ProductMetaData());
    SetEventId("purchase_result");
    AddGlobalPlayerProgressionParameters();
    AddTrackingParameter("bundle_id", id);
    AddTrackingParameter("price", RegionalNumberText(price.localizedPrice, phone->facts.region));
    AddTrackingParameter("currency", price.isoCurrencyCode);
    AddTrackingParameter("result", result);
    if (shop) AddTrackingParameter("source", shop->shopSource);
  }

 private:
  void ExecuteInternal() override {
    PimloSharedTrackingCommand::ExecuteInternal();
    if (result == PurchaseResult::Success)
      attributionService->TrackInAppPurchase(productId, price.localizedPrice, price.isoCurrencyCode);
  }

  IPurchaseController* store = nullptr;
  Phone* phone = nullptr;
  IAttributionService* attributionService = nullptr;
  PurchaseResult result = PurchaseResult::Success;
  std::string productId;
  ProductMetaData price;
};

}  // namespace

// Returns the reason to refuse the purchase without asking the store, if there is one.
static std::optional<PurchaseResult> Refusal(ShopInitState shop, const ProductConfig& product,
                                             const IPurchaseController& store) {
  const auto refuse = [](PurchaseResult result, std::string_view report) {
    CrashlyticsHelper::LogToCrashlytics(report);
    return result;
  };
  if (shop == ShopInitState::PendingPurchases)
    return refuse(PurchaseResult::ExistingPurchasePending, "ShopStateService has a pending purchase.");
  if (shop == ShopInitState::Uninitialized)
    return refuse(PurchaseResult::PurchaseControllerNotInitialized,
                  "ShopStateService not initialized. Please initialize before purchasing.");
  if (!product.isAvailable)
    return refuse(
        PurchaseResult::ProductBundleUnavailable,
        "Bundle not available. You can't purchase bundles in the shop which are marked as not available.");
  if (!store.MetaData(product.id))
    return refuse(PurchaseResult::ProductBundleNotInStore,
                  "Bundle cost not configured correctly. There are not costs and no store products "
                  "configured for this bundle.");
  return std::nullopt;
}

Task<> PurchaseProductCommand::ExecuteInternal() {
  if (!connectivityService->IsOnline())
    co_return co_await ShowToast(sceneControllerService, "Connection interrupted");

  PurchaseAnswer answer;
  const auto askStore = [&] { return PurchaseAsync(answer); };
  co_await RunBehindBlockingOverlay(container, askStore);
  const ProductConfig& config = *product.productConfig;
  std::vector<Reward> goods;
  if (answer.result == PurchaseResult::Success)
    goods = deliveryService->Deliver(config, answer.transactionId,
                                     config.category == ShopCategory::Offer ? product.state : nullptr);
  trackingService->Send<TrackingPurchaseCommand>(answer.result, config.id, OpenShop());

  if (answer.result == PurchaseResult::Success)
    co_await Celebrate(goods);
  else if (answer.result == PurchaseResult::PurchaseControllerNotInitialized)
    co_await ShowMessage(sceneControllerService, LocaKeys::PopupMessage_Title_TempError,
                         ToErrorBodyTextKey(store->InitState()));
  else if (answer.result != PurchaseResult::Cancelled)
    co_await ShowMessage(sceneControllerService, LocaKeys::PopupMessage_Title_Error,
                         ToErrorBodyTextKey(answer.result));
}

// After a time-out the store's answer is not looked at any more. What was paid is then restored later.
Task<> PurchaseProductCommand::PurchaseAsync(PurchaseAnswer& answer) {
  LogInfo("Try purchase " + product.productConfig->id);
  if (const auto refusal = Refusal(shopStateService->InitState(), *product.productConfig, *store)) {
    answer.result = *refusal;
    co_return;
  }
  Lifetime waiting;
  const Task<PurchaseAnswer> purchase = Detached(store->Purchase(product.productConfig->id));
  co_await WhenAny(purchase, waiting.Own(SecondsAfterReturn(phone, purchaseTimeout)));
  if (!purchase.IsOver())
    LogWarning(fmt::format("No IAP callback after timeout in seconds: {}", purchaseTimeout));
  answer = purchase.IsOver() ? purchase.Take() : PurchaseAnswer{PurchaseResult::TransactionTimedOut};
}

Task<> PurchaseProductCommand::Celebrate(std::vector<Reward> goods) {
  if (IShopScreen* shop = OpenShop()) {
    shop->trackedPurchases++;
    soundService->Play(UiSoundKeys::ShopItemGained);
    const OnLeave blocked = eventSystemService->BlockInput();
    if (shopStateService->IsSoldOut(product)) co_await shop->RemoveProduct(product);
  }
  co_await RevealGoods(sceneControllerService, goods, RevealStyle::Background::Darkened);
}

IShopScreen* PurchaseProductCommand::OpenShop() const {
  for (ISceneController* controller : sceneControllerService->GetActiveSceneControllers())
    if (auto* shop = dynamic_cast<IShopScreen*>(controller)) return shop;
  return nullptr;
}

// Rewards of one kind are shown as one.
static void AddUp(std::vector<Reward>& sums, const Reward& reward, const LocalizationService& localization) {
  const auto sum = std::ranges::find(sums, reward.FullType(), &Reward::FullType);
  if (sum == sums.end()) return sums.push_back(reward);
  sum->amount = SaturatingAdd(sum->amount, reward.amount);
  sum->formattedAmount = localization.GroupDigits(sum->amount);
}

// A product that is not in the catalogue stays at the store, since a later catalogue may have it again.
Task<> ProcessRestoredPurchasesCommandAsync::ExecuteInternal() {
  const ShopConfig& catalogue = shopConfigService->Config();
  std::vector<Receipt> receipts = deliveryService->UndeliveredReceipts();
  std::erase_if(receipts, [&](const Receipt& receipt) {
    if (catalogue.FindProduct(receipt.productId)) return false;
    CrashlyticsHelper::LogToCrashlytics("Product not found! " + receipt.productId);
    deliveryService->PutOff(receipt.transactionId);
    return true;
  });
  if (!receipts.empty())
    co_await ShowMessage(sceneControllerService, LocaKeys::PopupMessage_Title_Notice,
                         LocaKeys::PopupMessage_Body_PurchasesRestored);

  std::vector<Reward> goods;
  for (const Receipt& receipt : receipts)
    for (const Reward& reward :
         deliveryService->Deliver(*catalogue.FindProduct(receipt.productId), receipt.transactionId))
      AddUp(goods, reward, *localizationService);
  co_await RevealGoods(sceneControllerService, goods, RevealStyle::Background::Theatre);
}

}  // namespace Vexo::Pimlo
