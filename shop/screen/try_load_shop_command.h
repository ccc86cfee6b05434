#pragma once

#include "app/core/command.h"
#include "platform/services/forward.h"
#include "state/seams/navigator.h"

namespace Vexo::Pimlo {

class IConnectivityService;
class SceneControllerService;
class ShopConfigService;
class ShopStateService;
class TrackingService;
class UnlockingService;

// TryLoadShopCommandAsync is the only way into the shop. It first delivers what is paid and still pending. It
// ends when the shop has begun to open, or when the player has been told why it cannot.
class TryLoadShopCommandAsync final : public CommandAsync {
 public:
  void Inject(Injector& i) override {
    i(container, store, shopConfigService, shopStateService, unlockingService, connectivityService,
      sceneControllerService, trackingService);
  }
  TryLoadShopCommandAsync& Init(ShopSource source) {
    shopSource = source;
    return *this;
  }

 private:
  Task<> ExecuteInternal() override;
  Task<> FetchCatalogueLate();
  // Returns the text key of the message for a shop that is `Uninitialized`.
  std::string ReasonForClosedShop() const;
  Task<> Refuse(std::string_view bodyKey);

  Container* container = nullptr;
  IPurchaseController* store = nullptr;
  ShopConfigService* shopConfigService = nullptr;
  ShopStateService* shopStateService = nullptr;
  UnlockingService* unlockingService = nullptr;
  IConnectivityService* connectivityService = nullptr;
  SceneControllerService* sceneControllerService = nullptr;
  TrackingService* trackingService = nullptr;

  ShopSource shopSource = ShopSource::Map;
};

}  // namespace Vexo::Pimlo
