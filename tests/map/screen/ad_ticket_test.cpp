#include "map/screen/navigation_button_view.h"
#include "shop/ads/popup_sequential_ad_scene_controller.h"
#include "shop/ads/rewarded_ads_state_service.h"
#include "tests/map/map_test.h"

namespace Vexo::Pimlo {
namespace {

using AdTicket = MapTest;

TEST_F(AdTicket, OpensTheChainAndShowsItsPauseAlsoWhenThatIsClosedDuringTheShow) {
  StartInZandrel(1);
  Arrive();
  const Element timer = *Get<MapUiSceneController>().sceneRoot->mapUiView->sequentialAdTimer;
  auto& charges = Get<RewardedAdsStateService>();
  while (charges.GetState("ad.sequential")->chargesLeft > 1)
    charges.TryReduceChargeAndSetTimer("ad.sequential");
  EXPECT_FALSE(game->player.Sees(timer));

  game->player.Tap("SequentialAdButton");
  game->Run(1);
  game->app.services.advertisements.show.Script({.delay = 2});
  game->player.Tap("AdButton");
  game->Run(0.5);
  Get<PopupSequentialAdSceneController>().Hide();
  game->RunUntil([&] { return game->player.Sees(timer) && game->player.CanTap("SequentialAdButton"); }, 30);
  EXPECT_GT(OwnedCoins(), 0);
}

}  // namespace
}  // namespace Vexo::Pimlo
