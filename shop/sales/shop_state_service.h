#pragma once

#include <optional>
#include <string>
#include <vector>

#include "platform/async/lifetime.h"
#include "platform/inject/injector.h"
#include "shop/catalogue/shop_config.h"
#include "state/document/shop_state.h"

namespace Vexo::Platform {
class Store;
}

namespace Vexo::Pimlo {

class ContextSensitiveOffersService;
class DeliveryService;
class IGameStateService;
class ShopConfigService;
class TimeService;

// Whether the shop can sell. Purchases that are paid must be delivered before the next can be made.
ENUMERATION(ShopInitState, Plain, Uninitialized, PendingPurchases, Initialized);

// A product as it is on sale. Both pointers are good until the restart.
struct ProductModel {
  const ProductConfig* productConfig = nullptr;
  OfferState* state = nullptr;  // Only a timed offer has one.

  bool HasOfferState() const { return state != nullptr; }
  bool operator==(const ProductModel&) const = default;
};

// Tells what is on sale, from the catalogue and from what the player has bought and has been offered. It also
// starts the store, which takes a moment.
class ShopStateService {
 public:
  void Inject(Platform::Injector& i) {
    i(store, shopConfigService, contextSensitiveOffersService, deliveryService, gameStateService,
      timeService);
  }
  void Init(ShopState& state);
  // Takes up the present catalogue, and ends when the store has answered. An empty one starts no store.
  Platform::Task<> UpdateConfig();

  ShopInitState InitState() const;

  // In the order of the catalogue.
  std::vector<ProductModel> GetAvailableProducts(ShopCategory category, bool onlyShopFront) const;
  // The offers that are always on sale, and then the timed ones that are live.
  std::vector<ProductModel> GetAvailableOffers() const;
  // Of the live timed offers, the one that ends first. Null when there is none.
  const OfferState* NextOfferToExpire() const;
  // Puts a product on sale for so many purchases and hours. None when it is unknown or on offer already.
  std::optional<ProductModel> AddOffer(const std::string& id, int count, int hours);

  bool IsAvailable(std::string_view productId) const;
  bool CanBeBought(const ProductConfig& product) const;
  // Whether the player has bought it as often as it can be bought.
  bool IsSoldOut(const ProductModel& product) const;
  // "1,99 €". It is empty for a product that the store does not know.
  std::string PriceText(const ProductConfig& product) const;

 private:
  bool IsStandingOffer(const ProductConfig& product) const;
  void CleanUpOffers();

  Platform::Store* store = nullptr;
  ShopConfigService* shopConfigService = nullptr;
  ContextSensitiveOffersService* contextSensitiveOffersService = nullptr;
  DeliveryService* deliveryService = nullptr;
  IGameStateService* gameStateService = nullptr;
  TimeService* timeService = nullptr;

  ShopState* shopState = nullptr;
  Platform::Lifetime lifetime;
};

}  // namespace Vexo::Pimlo
