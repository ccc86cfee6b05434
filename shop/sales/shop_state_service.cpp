#include "shop/sales/shop_state_service.h"

#include <algorithm>

#include "app/core/time_service.h"
#include "platform/services/store.h"
#include "shop/catalogue/shop_config_service.h"
#include "shop/sales/context_sensitive_offers_service.h"
#include "shop/sales/delivery_service.h"
#include "state/saving/game_state_service.h"

namespace Vexo::Pimlo {

void ShopStateService::Init(ShopState& state) {
  shopState = &state;
  deliveryService->Init(state.history);
  lifetime.Run(UpdateConfig());
}

Task<> ShopStateService::UpdateConfig() {
  const ShopConfig& config = shopConfigService->Config();
  if (!config.IsValid()) co_return;
  CleanUpOffers();
  deliveryService->DeliverOwed(config);
  std::vector<std::string> productIds;
  for (const ProductConfig& product : config.shop) productIds.push_back(product.id);
  co_await store->Init(productIds);
  if (store->InitState() == PurchaseControllerInitState::Initialized) deliveryService->CatchUp();
}

// A restored purchase is not counted on its offer when it is delivered, so the counts are taken from the
// history.
void ShopStateService::CleanUpOffers() {
  for (OfferState& offer : shopState->offers) {
    if (offer.expireDate <= timeService->UtcNow()) continue;
    const auto count =
        static_cast<int>(std::ranges::count_if(shopState->history, [&](const PurchaseState& purchase) {
          return purchase.id == offer.id && purchase.date > offer.startDate &&
                 purchase.date <= offer.expireDate;
        }));
    if (count != offer.currentAmount)
      gameStateService->ExecuteTransaction([&] { offer.currentAmount = count; });
  }
}

ShopInitState ShopStateService::InitState() const {
  // The store outlives a restart, so it may be ready although this run has no catalogue.
  if (!shopConfigService->Config().IsValid() ||
      store->InitState() != PurchaseControllerInitState::Initialized)
    return ShopInitState::Uninitialized;
  return deliveryService->UndeliveredReceipts().empty() ? ShopInitState::Initialized
                                                        : ShopInitState::PendingPurchases;
}

std::vector<ProductModel> ShopStateService::GetAvailableProducts(ShopCategory category,
                                                                 bool onlyShopFront) const {
  std::vector<ProductModel> products;
  for (const ProductConfig& product : shopConfigService->Config().shop)
    if (product.category == category && CanBeBought(product) && (product.isShopfront || !onlyShopFront))
      products.push_back({&product});
  return products;
}

bool ShopStateService::IsStandingOffer(const ProductConfig& product) const {
  const auto levelOffers = contextSensitiveOffersService->GetConfigs(ContextSensitiveOfferType::ReachLevel);
  return product.isAvailable && product.category == ShopCategory::Offer &&
         std::ranges::count(levelOffers, product.id, &ContextSensitiveOfferConfig::productId) == 0;
}

std::vector<ProductModel> ShopStateService::GetAvailableOffers() const {
  const ShopConfig& config = shopConfigService->Config();
  std::vector<ProductModel> offers;
  for (const ProductConfig& product : config.shop)
    if (IsStandingOffer(product)) offers.push_back({&product});
  for (OfferState& state : shopState->offers) {
    const ProductModel offer{config.FindProduct(state.id), &state};
    if (offer.productConfig && state.expireDate > timeService->UtcNow() && !IsSoldOut(offer))
      offers.push_back(offer);
  }
  return offers;
}

const OfferState* ShopStateService::NextOfferToExpire() const {
  const OfferState* next = nullptr;
  for (const ProductModel& offer : GetAvailableOffers())
    if (offer.state && (!next || offer.state->expireDate < next->expireDate)) next = offer.state;
  return next;
}

std::optional<ProductModel> ShopStateService::AddOffer(const std::string& id, int count, int hours) {
  const ProductConfig* product = shopConfigService->Config().FindProduct(id);
  if (!product) return std::nullopt;
  if (std::ranges::count(GetAvailableOffers(), product, &ProductModel::productConfig) > 0) {
    LogWarning("Available offers already contain an offer with the id: " + id);
    return std::nullopt;
  }
  // A date too far away could not be read back from the saved game.
  const Span duration = TimeService::Period(hours);
  const DateTime now = timeService->UtcNow();
  gameStateService->ExecuteTransaction([&] {
    shopState->offers.Add({.id = id, .startDate = now, .expireDate = now + duration, .maxAmount = count});
  });
  return ProductModel{product, &shopState->offers.Last()};
}

bool ShopStateService::IsAvailable(std::string_view productId) const {
  const ProductConfig* product = shopConfigService->Config().FindProduct(productId);
  return product && product->isAvailable;
}

bool ShopStateService::CanBeBought(const ProductConfig& product) const {
  return product.isAvailable &&
         (product.limit <= 0 ||
          std::ranges::count(shopState->history, product.id, &PurchaseState::id) < product.limit);
}

bool ShopStateService::IsSoldOut(const ProductModel& product) const {
  if (product.state && product.state->currentAmount >= product.state->maxAmount) return true;
  const bool ignoresLimit = !product.state && IsStandingOffer(*product.productConfig);
  return !ignoresLimit && !CanBeBought(*product.productConfig);
}

std::string ShopStateService::PriceText(const ProductConfig& product) const {
  return store->MetaData(product.id).value_or(ProductMetaData()).localizedPriceText;
}

}  // namespace Vexo::Pimlo
