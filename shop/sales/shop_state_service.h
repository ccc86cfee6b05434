#pragma once

#include <optional>
#include <string>
#include <vector>

#include "platform/async/lifetime.h"
#include "platform/inject/injector.h"
#include "platform/services/forward.h"
#include "shop/catalogue/shop_config.h"
#include "state/document/shop_state.h"

namespace Vexo::Pimlo {

// ShopStateService tells what is on sale, from the catalogue and from what the player has bought and has been
// offered.

class ContextSensitiveOffersService;
class DeliveryService;
class IGameStateService;
class ShopConfigService;
class TimeService;

// Tells whether the shop can sell. Purchases that are paid must be delivered before the next can be made.
ENUMERATION(ShopInitState, Plain, Uninitialized, PendingPurchases, Initialized);

// A product as it is on sale. Both pointers are valid until the restart.
struct ProductModel {
  const ProductConfig* productConfig = nullptr;
  OfferState* state = nullptr;  // Only a timed offer has one.

  bool HasOfferState() const { return state != nullptr; }
  bool operator==(const ProductModel&) const = default;
};

// The service also starts the store, which takes a moment.
class ShopStateService {
 public:
  void Inject(Injector& i) {
    i(store, shopConfigService, contextSensitiveOffersService, deliveryService, gameStateService,
      timeService);
  }
  void Init(ShopState& state);
  // Starts the store with the current catalogue, and ends when it has answered. It does nothing for an empty
  // catalogue.
  Task<> UpdateConfig();

  ShopInitState InitState() const;

  // Returns the products in the order of the catalogue.
  std::vector<ProductModel> GetAvailableProducts(ShopCategory category, bool onlyShopFront) const;
  // Returns the offers that are always on sale, and then the timed ones that are running.
  std::vector<ProductModel> GetAvailableOffers() const;
  // Returns the running timed offer that ends first, or null.
  const OfferState* NextOfferToExpire() const;
  // Puts a product on sale for so many purchases and hours. Returns nothing when the product is unknown or on
  // offer already.
  std::optional<ProductModel> AddOffer(const std::string& id, int count, int hours);

  bool IsAvailable(std::string_view productId) const;
  bool CanBeBought(const ProductConfig& product) const;
  // Tells whether the player has bought the product as often as that is allowed.
  bool IsSoldOut(const ProductModel& product) const;
  // Returns a text such as "1,99 €". It is empty for a product that the store does not know.
  std::string PriceText(const ProductConfig& product) const;

 private:
  bool IsStandingOffer(const ProductConfig& product) const;
  void CleanUpOffers();

  IPurchaseController* store = nullptr;
  ShopConfigService* shopConfigService = nullptr;
  ContextSensitiveOffersService* contextSensitiveOffersService = nullptr;
  DeliveryService* deliveryService = nullptr;
  IGameStateService* gameStateService = nullptr;
  TimeService* timeService = nullptr;

  ShopState* shopState = nullptr;
  Lifetime lifetime;
};

}  // namespace Vexo::Pimlo
