#pragma once

#include "shop/catalogue/shop_config.h"
#include "shop/sales/purchase_commands.h"
#include "state/seams/navigator.h"
#include "tests/shop/ads/ads_test.h"

namespace Vexo::Pimlo {

// The small tour, online, with a catalogue of the test's own. Every product in it costs $2.00. The player is
// not asked to watch an advertisement on leaving the shop.
class ShopTest : public AdsTest {
 protected:
  using Names = std::vector<std::string>;

  ShopTest() {
    config.unlocking.feature["LeaveShopAd"] = 99;
    catalogue.shop = {Product("small", ShopCategory::Unit, 100), Product("large", ShopCategory::Unit, 200)};
  }

  static ProductConfig Product(std::string id, ShopCategory category, int coins = 1) {
    return {
        .id = id, .isAvailable = true, .isShopfront = true, .category = category, .items = {Coins(coins)}};
  }
  // A product that is only sold when an offer opens on this level.
  void AddLevelOffer(const std::string& id, int level, int amount = 1) {
    catalogue.shop.push_back(Product(id, ShopCategory::Offer, 500));
    catalogue.contextSensitiveOffers.push_back(
        {"at_" + id, ContextSensitiveOfferType::ReachLevel, level, id, 24, amount});
  }

  // Without a saved game it is the next start of the same device.
  void StartOnline(std::string saved = inA, const Game::Prepare& prepare = {}) {
    Start(saved, [&](Headless& app) {
      app.hasNetwork = true;
      app.services.database.Connect(true);
      app.services.database.SetOnServer("release/shop", WriteJson(catalogue));
      for (const ProductConfig& product : catalogue.shop)
        if (product.id != "not_in_store") app.services.store.AddProduct(product.id, 2);
      if (prepare) prepare(app);
    });
  }
  void StartAgain() { StartOnline(""); }

  ShopStateService& Shop() { return Get<ShopStateService>(); }
  LocalStore& Store() { return game->app.services.store; }
  Task<> OpenShop() { return Get<INavigator>().OpenShop(ShopSource::Map); }
  // The names of the tests' products have no texts.
  static Element PriceOf(const std::string& productId) {
    return Element("BuyButton").Near("::" + productId + "::");
  }
  void SeeMessage(const std::string& body) {
    game->player.WaitToSee(Words("PopupMessage_Body_" + body));
    game->player.Tap(Words("General_Button_Ok"));
  }
  void WatchReveal() {
    game->player.WaitToSee("RewardAnimation");
    game->RunUntil([&] { return !game->player.Sees("RewardAnimation"); }, 20);
  }

  static Names IdsOf(const std::vector<ProductModel>& products) {
    Names ids;
    for (const ProductModel& product : products) ids.push_back(product.productConfig->id);
    return ids;
  }
  // One parameter of all events of a name, as text.
  Names Sent(std::string_view event, std::string_view parameter) {
    Names values;
    for (const auto& each : game->app.services.analytics.Events(event))
      values.push_back(each[parameter].AsText() ? *each[parameter].AsText() : each[parameter].Text());
    return values;
  }

  ShopConfig catalogue;
};

}  // namespace Vexo::Pimlo
