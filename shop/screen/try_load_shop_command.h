#pragma once

#include "app/core/command.h"
#include "state/seams/navigator.h"

namespace Vexo::Platform {
class Store;
}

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
  void Inject(Platform::Injector& i) override {
    i(container, store, shopConfigService, shopStateService, unlockingService, connectivityService,
      sceneControllerService, trackingService);
  }
  TryLoadShopCommandAsync& Init(ShopSource source) {
    shopSource = source;
    return *this;
  }

 private:
  Platform::Task<> ExecuteInternal() override;
  Platform::Task<> FetchCatalogueLate();
  Platform::Task<> Refuse(std::string_view bodyKey);

  Platform::Container* container = nullptr;
  Platform::Store* store = nullptr;
  ShopConfigService* shopConfigService = nullptr;
  ShopStateService* shopStateService = nullptr;
  UnlockingService* unlockingService = nullptr;
  IConnectivityService* connectivityService = nullptr;
  SceneControllerService* sceneControllerService = nullptr;
  TrackingService* trackingService = nullptr;

  ShopSource shopSource = ShopSource::Map;
};

}  // namespace Vexo::Pimlo
