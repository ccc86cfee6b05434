#include <gtest/gtest.h>

#include "platform/services/store.h"
#include "shop/catalogue/shop_config_service.h"
#include "shop/sales/shop_state_service.h"
#include "state/commands/cheats.h"
#include "state/player/resources_state_service.h"
#include "state/seams/navigator.h"
#include "tests/support/game.h"
#include "ui/transitions/transition_screen_controller.h"

namespace Vexo::Pimlo {
namespace {

// The authored catalogue on the real map, with the store's own sheet.
TEST(ShopOnTheMap, AnArrivalDeliversAndOffersAndTheOfferIsBoughtInTheShop) {
  Game game;
  Player& player = game.player;
  const ShopConfig& catalogue = game.Get<ShopConfigService>()->Config();
  const ContextSensitiveOfferConfig& offer = catalogue.contextSensitiveOffers.front();
  const auto cheats = game.Get<Container>()->Create<ProgressCheats>();
  cheats->DebugSwitchMaps("001_vnq_zandrel");
  cheats->DebugSetCurrentLevel(offer.minLevelNumber - 1);
  int coins = game.Get<ResourcesStateService>()->GetAmount(CurrencyType::Coins);
  const auto seeCoinsOf = [&](const std::string& productId) {
    coins += catalogue.FindProduct(productId)->items[0].amount;
    player.WaitToSee(Words(game.Get<LocalizationService>()->GroupDigits(coins)));
  };

  game.app.services.store.Pay("coins_few");
  game.Get<INavigator>()->LoadMap(TransitionScreenType::LoadingScreen).Detach();
  player.WaitToSee(Words("PopupMessage_Body_PurchasesRestored"));
  player.Tap(Words("General_Button_Ok"));
  seeCoinsOf("coins_few");
  player.Tap("PopupBuyOffer/Panel/Close");
  player.WaitToSee("Tickets/ShopButton/Timer");
  player.WaitToSee("Tickets/ShopButton/NotificationDisplay");

  player.Tap("Tickets/ShopButton");
  player.Tap(Element("BuyButton").Near(offer.productId));
  player.Tap(Words("System_Button_Confirm"));
  seeCoinsOf(offer.productId);
  player.Tap("Shop/SafeZone/CloseButton");
  game.RunUntil([&] { return player.CanTap("Tickets/ShopButton"); });
  EXPECT_FALSE(player.Sees("Tickets/ShopButton/Timer"));
  EXPECT_TRUE(game.app.services.store.PendingProducts().empty());
  EXPECT_TRUE(game.app.services.crashReports.Reports().empty());
}

}  // namespace
}  // namespace Vexo::Pimlo
