#include "tests/support/full_disk.h"

#include <gtest/gtest.h>

#include "state/player/resources_state_service.h"
#include "state/saving/game_state_service.h"
#include "tests/support/game.h"

namespace Vexo::Pimlo {

TEST(FullDiskTest, ThePlayerIsToldOnceThatNothingIsSaved) {
  Game game({}, Game::Until::FirstScreen);
  const Element warning = Words("Toast_Not_Saved");
  const auto earn = [&] {
    game.Get<IGameStateService>()->ExecuteTransaction(
        [&] { game.Get<ResourcesStateService>()->Add(CurrencyType::Coins, 1); });
  };
  const FullDisk disk;
  earn();
  game.player.WaitToSee(warning);
  game.RunUntil([&] { return !game.player.Sees(warning); });
  earn();
  for (int i = 0; i < 20; i++) {
    game.Run(1);
    ASSERT_FALSE(game.player.Sees(warning));
  }
}

}  // namespace Vexo::Pimlo
