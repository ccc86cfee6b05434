#pragma once

#include "app/core/command.h"
#include "platform/device/forward.h"
#include "platform/services/forward.h"
#include "shop/sales/shop_state_service.h"
#include "state/seams/navigator.h"

namespace Vexo::Pimlo {

// PurchaseProductCommand runs one purchase, from the tap to the reveal of the goods or the message that says
// why there are none.

class IConnectivityService;
class IEventSystemService;
class ISoundService;
class LocalizationService;
class SceneControllerService;
class TrackingService;

// A purchase calls the open shop through this, because the shop's screen stands in a higher folder.
class IShopScreen {
 public:
  virtual ~IShopScreen() = default;
  // Ends when the product's tile has left.
  virtual Task<> RemoveProduct(ProductModel product) = 0;

  ShopSource shopSource = ShopSource::Map;
  int trackedPurchases = 0;  // the successful purchases since the shop was opened
};

// The command runs to its end even when the screen that began it is closed meanwhile.
class PurchaseProductCommand final : public CommandAsync {
 public:
  // The player pays in another program. Back in the game, the store has so many seconds to answer.
  static constexpr int purchaseTimeout = 60;

  void Inject(Injector& i) override {
    i(container, store, shopStateService, deliveryService, sceneControllerService, connectivityService,
      eventSystemService, phone, trackingService, soundService);
  }
  PurchaseProductCommand& Init(ProductModel productModel) {
    product = productModel;
    return *this;
  }

 private:
  Task<> ExecuteInternal() override;

  Task<> PurchaseAsync(PurchaseAnswer& answer);
  Task<> Celebrate(std::vector<Reward> goods);
  // Returns null while the shop is closed.
  IShopScreen* OpenShop() const;

  Container* container = nullptr;
  IPurchaseController* store = nullptr;
  ShopStateService* shopStateService = nullptr;
  DeliveryService* deliveryService = nullptr;
  SceneControllerService* sceneControllerService = nullptr;
  IConnectivityService* connectivityService = nullptr;
  IEventSystemService* eventSystemService = nullptr;
  Phone* phone = nullptr;
  TrackingService* trackingService = nullptr;
  ISoundService* soundService = nullptr;

  ProductModel product;
};

// Delivers what was paid but has not arrived, because the game was ended or the store's answer was lost. It
// runs on arrival on the map and before the shop opens, when the shop's state is `PendingPurchases`.
class ProcessRestoredPurchasesCommandAsync final : public CommandAsync {
 public:
  void Inject(Injector& i) override {
    i(shopConfigService, deliveryService, sceneControllerService, localizationService);
  }

 private:
  Task<> ExecuteInternal() override;

  ShopConfigService* shopConfigService = nullptr;
  DeliveryService* deliveryService = nullptr;
  SceneControllerService* sceneControllerService = nullptr;
  LocalizationService* localizationService = nullptr;
};

}  // namespace Vexo::Pimlo
