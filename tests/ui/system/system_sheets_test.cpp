/*
 * Plays the user in front of the sheets that the embedded services put up for a purchase, an
 * advertisement and a login. A request to the service opens the sheet, Answer taps one of its
 * buttons or presses the back key, and the result is read from the task, the listener or the
 * service itself.
 */
#include <gmock/gmock.h>

#include "tests/support/game.h"

namespace Vexo::Pimlo {

class SystemSheetsTest : public testing::Test {
 protected:
  // An empty path stands for the back key.
  void Answer(std::string_view path) {
    // The wait before lets the sheet come up, and the one after lets the answer arrive.
    game.Run(0.5);
    if (path.empty())
      game.app.device.phone.keys.Press(Key::Escape);
    else
      game.app.Tap(path);
    game.Run(0.5);
  }

  Game game;
  EmbeddedServices& services = game.app.services;
};

TEST_F(SystemSheetsTest, OnlyAConfirmedPurchaseIsPaid) {
  services.store.AddProduct("bundle_starter", 1.5);
  const Task<> init = services.store.Init({"bundle_starter"});
  game.RunUntil([&] { return init.IsOver(); });

  const std::pair<const char*, PurchaseResult> cases[] = {
      {"PurchaseSheet/Sheet/Cancel", PurchaseResult::Cancelled},
      {"PurchaseSheet/Background", PurchaseResult::Cancelled},
      {"", PurchaseResult::Cancelled},
      {"PurchaseSheet/Sheet/Confirm", PurchaseResult::Success}};
  for (const auto& [button, result] : cases) {
    // Holds at the start of every round because the one successful purchase comes last in the
    // list.
    EXPECT_TRUE(services.store.PendingProducts().empty());
    const Task<PurchaseAnswer> purchase = services.store.Purchase("bundle_starter");
    EXPECT_THAT(game.app.ShownTexts(), testing::IsSupersetOf({"Starter kit", "$1.50", "Confirm"}));
    Answer(button);
    ASSERT_TRUE(purchase.IsOver()) << button;
    EXPECT_EQ(purchase.Take().result, result) << button;
    EXPECT_FALSE(game.app.Find("PurchaseSheet"));
  }
  // A paid product stays pending; nothing here has marked it as delivered.
  EXPECT_EQ(services.store.PendingProducts().size(), 1u);
}

TEST_F(SystemSheetsTest, AnAdvertisementIsWatchedAfterFiveSecondsAndStaysUntilItIsClosed) {
  LocalAdvertisements& ads = services.advertisements;
  std::vector<AdNotice> heard;
  ads.Start("app");
  ads.SetRewardedListener([&](AdNotice notice) { heard.push_back(notice); });
  // Answer waits another half second before it taps, so the page is closed after about 4 seconds
  // in the first case and 8.5 in the second, on either side of the five.
  const std::pair<double, std::vector<AdNotice>> cases[] = {
      {3.5, {AdNotice::Shown, AdNotice::Skipped, AdNotice::Hidden}},
      {8, {AdNotice::Shown, AdNotice::Completed, AdNotice::Hidden}}};
  for (const auto& [seconds, notices] : cases) {
    ads.RequestRewarded("test");
    game.Run(0.1);
    // Drops whatever the request itself may have reported, so that the list starts with the
    // showing.
    heard.clear();
    ads.ShowRewarded("test");
    game.Run(seconds);
    // Even after 8 seconds there is no word of completion: that comes with the closing of the
    // page.
    EXPECT_EQ(heard, std::vector{AdNotice::Shown});
    Answer("AdvertisementSheet/Page/Close");
    EXPECT_EQ(heard, notices);
  }
}

TEST_F(SystemSheetsTest, TheChosenAccountIsLoggedIn) {
  const Task<> init = services.socialLogin.Init();
  game.RunUntil([&] { return init.IsOver(); });
  const Task<SocialLoginResult> cancelled = services.socialLogin.LogIn({});
  Answer("AccountSheet/Sheet/Cancel");
  EXPECT_TRUE(cancelled.Take().isCancelled);

  services.socialLogin.LogIn({}).Detach();
  Answer("AccountSheet/Sheet/Goose");
  // The token is the name of the chosen account in small letters.
  EXPECT_EQ(services.socialLogin.AccessToken(), "goose");
}

}  // namespace Vexo::Pimlo
