/*
 * Checks the limits of a player's card counts, the set from which random cards are drawn, and the
 * loading of card pictures by location, all on the small tour's configuration.
 */
#include <limits>
#include <set>

#include "state/collectibles/collectible_service.h"
#include "state/collectibles/collectible_state_service.h"
#include "tests/support/small_tour.h"

namespace Vexo::Pimlo {

using testing::Contains;
using testing::UnorderedElementsAre;
using CollectiblesTest = SmallTourTest;

TEST_F(CollectiblesTest, ACountStaysBetweenZeroAndTheLargestNumber) {
  Start();
  auto& cards = Get<CollectibleStateService>();
  cards.Add("card_bat", 3);
  // Taking 5 of 3 leaves 0 and a report, not -2, so the next card makes 1.
  cards.Remove("card_bat", 5);
  EXPECT_THAT(Reports(), Contains("(silent)Not enough: card_bat"));
  cards.Add("card_bat", 1);
  EXPECT_EQ(cards.GetAmount("card_bat"), 1);
  // Adding the largest int to 1 would overflow; the count stops at the maximum instead.
  cards.Add("card_bat", std::numeric_limits<int>::max());
  EXPECT_EQ(cards.GetAmount("card_bat"), std::numeric_limits<int>::max());
}

TEST_F(CollectiblesTest, ARandomOneIsOfTheLatestAlbumOrGlobalAndOtherwiseAny) {
  Start(inA);
  const auto drawn = [&](CollectibleRarity filter) {
    std::set<std::string> ids;
    for (int i = 0; i < 200; i++)
      ids.insert(Get<CollectibleService>().GetRandomCollectibleIdOfRarity(filter));
    return ids;
  };
  EXPECT_THAT(drawn(CollectibleRarity::All), UnorderedElementsAre("card_ticket", "card_feather", "card_bat"));
  // Neither the album nor the global cards have this rarity, so the draw falls back to all four
  // cards.
  EXPECT_EQ(drawn(CollectibleRarity::Legendary).size(), 4u);
  Maps().SwitchMaps("b");
  // Going back to a does not bring its album back: the latest location reached is still b.
  Maps().SwitchMaps("a");
  EXPECT_THAT(drawn(CollectibleRarity::Rare), UnorderedElementsAre("card_moon"));
}

TEST_F(CollectiblesTest, PicturesComeWithTheAlbumOfALocation) {
  Start(inA);
  auto& catalogue = Get<CollectibleService>();
  game->Await(catalogue.LoadAssetsForMapId("b"));
  EXPECT_EQ(catalogue.GetSprite("card_moon").Address(), "cards/card_moon");
  EXPECT_FALSE(catalogue.GetSprite("card_bat"));
  // This album came with location b, so nothing is left to wait for.
  EXPECT_TRUE(catalogue.LoadAssetsForAlbumId("two").IsOver());
  EXPECT_THROW(game->Await(catalogue.LoadAssetsForMapId("nowhere")), NotFound);
}

}  // namespace Vexo::Pimlo
