/*
 * Tests how wins turn into stars, badges, level numbers and travel between locations. The small
 * tour has an introduction of three levels, then "a" with four and "b" with two. A test wins
 * levels through the fixture and reads the result from the map service, the returned progression
 * or the recorded events. Where the saved game matters, the test starts again, and a start without
 * a text goes on with what the last run stored.
 */
#include <fmt/format.h>

#include "app/config/notes_ab_test.h"
#include "state/maps/unlocking_service.h"
#include "tests/support/small_tour.h"

namespace Vexo::Pimlo {

using testing::ElementsAre;
using testing::IsEmpty;
using Progression = LevelListProgressionType;

class ProgressTest : public SmallTourTest {
 protected:
  // The analytics events of this process from the first with this name on.
  std::vector<AnalyticsEvent> EventsFrom(std::string_view name) {
    // If no event has the name, the search stops at the end and the result is empty.
    const auto& events = game->app.services.analytics.Events();
    return {std::ranges::find(events, name, &AnalyticsEvent::name), events.end()};
  }
};

TEST_F(ProgressTest, StarsAddUpOverWinsButTheCrownTakesOneAttempt) {
  Start(inA);
  // The rows are successive attempts at one level and depend on their order. 4 blasters add the
  // second star and 10 turns the third, which brings the laurels. The crown comes with the last
  // row, where one attempt has both.
  const struct {
    int turnsLeft, blasters, stars;
    bool crown, laurels;
    Progression list;
  } wins[] = {
      {9, 3, 1, false, false, Progression::NewLevel},
      {9, 4, 2, false, false, Progression::None},
      {10, 3, 3, false, true, Progression::None},
      {10, 4, 3, true, false, Progression::None},
  };
  for (const auto& win : wins) {
    SCOPED_TRACE(&win - wins);
    const MetaProgression result = Win(Level(0), win.turnsLeft, win.blasters);
    // The 3 stars were in the saved game before the first win.
    EXPECT_EQ(Maps().GlobalStarAmount(), 3 + win.stars);
    EXPECT_EQ(result.isCrownJustUnlocked, win.crown);
    EXPECT_EQ(result.isLaurelsJustUnlocked, win.laurels);
    EXPECT_EQ(result.listProgression, win.list);
  }
  EXPECT_EQ(Maps().LatestGlobalLevelNumber(), 2);
  EXPECT_TRUE(Maps().IsLevelPlayable(Level(1)));
  EXPECT_FALSE(Maps().IsLevelPlayable(Level(2)));

  // With the crown unlocked, the same 10 turns and 4 blasters that reported it in the last row
  // report nothing new.
  Level(0).UnlockCrown();
  EXPECT_FALSE(Win(Level(0), 10, 4).isCrownJustUnlocked);
}

TEST_F(ProgressTest, TheTourLeadsFromTheIntroductionToTheEnd) {
  Start();
  EXPECT_EQ(Level(2).title, "Level III");
  Win(Level(0));
  Win(Level(1));
  EXPECT_EQ(Win(Level(2)).listProgression, Progression::NewMap);
  EXPECT_TRUE(Maps().IsCurrentMapFinished()) << "it asks for no keys";
  EXPECT_EQ(Maps().LatestGlobalLevelNumber(), 4);

  Maps().SwitchMaps("b");
  EXPECT_EQ(Maps().CurrentMapId(), "a") << "no location is skipped";
  // The count begins again at 1 because the introduction is left out of it. Hence the four levels
  // of "a" are 1 to 4, and "b" opens with "Level 5".
  EXPECT_EQ(Maps().LatestGlobalLevelNumber(), 1);
  EXPECT_EQ(game->app.services.attribution.Events("af_tutorial_completion").size(), 1u);
  for (MapLevel* level : Maps().CurrentMapLevels()) Win(*level);
  // Challenge 0 is won twice and challenge 1 once. That makes one key, too few to finish the
  // location until challenge 1 gets its second win.
  for (std::size_t challenge : {0, 0, 1}) Win(Challenge(challenge));
  EXPECT_EQ(Maps().CurrentMapKeys(), 1);
  EXPECT_FALSE(Maps().IsCurrentMapFinished());
  SetNotesABTestActive(true);
  EXPECT_TRUE(Maps().IsCurrentMapFinished());
  // Switched off again, so that it is the next win which finishes the location.
  SetNotesABTestActive(false);
  Win(Challenge(1));
  EXPECT_TRUE(Maps().IsCurrentMapFinished());

  Maps().SwitchMaps("b");
  EXPECT_EQ(Level(0).title, "Level 5");
  EXPECT_EQ(Maps().ConvertToLocalLevelNumber(6), 1);
  // "b" holds the numbers 5 and 6, so 6 is its index 1 and 7 belongs to no level there.
  EXPECT_EQ(Maps().ConvertToLocalLevelNumber(7), -1);
  Win(Level(0));
  EXPECT_EQ(Win(Level(1)).listProgression, Progression::OutOfContent);
  EXPECT_THAT(Reports(), IsEmpty());
  Maps().SwitchMaps("beyond");
  EXPECT_EQ(Maps().CurrentMapId(), "b");
  // Still one event: the second journey, from "a" to "b", does not complete the tutorial again.
  EXPECT_EQ(game->app.services.attribution.Events("af_tutorial_completion").size(), 1u);
}

TEST_F(ProgressTest, AVisitToAnEarlierLocationEndsWithTheProcess) {
  Start(inA);
  Win(Level(0));
  Maps().SwitchMaps("000_vnq_tutorial");
  // A visit changes the current location but not the latest one, which is where the next start
  // puts the player.
  EXPECT_EQ(Maps().LatestMapId(), "a");
  EXPECT_TRUE(Maps().IsLevelPlayable(Level(2)));
  EXPECT_EQ(Win(Level(2), 10).listProgression, Progression::None);
  Maps().SwitchMaps("b");  // The one after the current location is unlocked already.
  Maps().SwitchMaps("000_vnq_tutorial");
  game->app.Step();

  Start();
  EXPECT_EQ(Maps().CurrentMapId(), "a");
  EXPECT_EQ(Maps().CurrentGlobalLevelNumber(), 2);
  EXPECT_EQ(Maps().GlobalStarAmount(), 5);
  // The two are the introduction and "a". The request for "b" has left no entry behind.
  EXPECT_EQ(StoredGame().maps.Count(), 2u);
}

TEST_F(ProgressTest, AnySavedLocationHasALevelToGoOnWith) {
  const std::string won = R"({"Stars": 1})", open = R"({"Stars": 0})";
  // The wins decide where to go on, not the stored number. With number 0 and two won levels before
  // an open one, the current level is 3. When all the saved levels are won, it is the one after
  // them.
  const struct {
    const char* what;
    int furthest;
    std::string levels;
    int current;
  } cases[] = {
      {"just reset", 0, "", 1},
      {"levels were added", 1, won + "," + won, 3},
      {"the number is behind", 0, won + "," + won + "," + open, 3},
      {"the next location is gone", -1, won + "," + open, 2},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    Start(fmt::format(R"({{"Maps": [{{"MapId": "a", "LastPlayedLevelNumber": {}, "Generic": [{}]}}]}})",
                      c.furthest, c.levels));
    // An assertion, because the number less one is used as an index below: 3 means Level(2).
    ASSERT_EQ(Maps().CurrentGlobalLevelNumber(), c.current);
    // The save has no entry for the introduction, yet its three levels count with three stars
    // each. With current level 3, two wins of one star make 9 + 3 - 1 = 11.
    EXPECT_EQ(Maps().GlobalStarAmount(), 9 + c.current - 1) << "with the stars of the missed introduction";
    MapLevel& next = Level(static_cast<std::size_t>(c.current - 1));
    ASSERT_TRUE(Maps().IsLevelPlayable(next));
    EXPECT_EQ(Win(next).listProgression, Progression::NewLevel);
    EXPECT_TRUE(Maps().IsLevelPlayable(Level(static_cast<std::size_t>(c.current))));
  }
}

// The player has won "a" and stands in "b" when an update puts "new" between the two.
TEST_F(ProgressTest, ANewLocationBeforeTheLatestOneIsPassedOver) {
  // The album and the list of maps both have to name the location before the start. Position 2 in
  // the list lies between "a" and "b".
  config.albums[1].maps.push_back({"new"});
  maps.insert(maps.begin() + 2, ReadJson<MapConfig>(R"({"Id": "new", "Levels": [{}, {}]})"));
  const std::string won = R"({"UnlockedStars": ["PuzzleSolved"]})";
  Start(R"({"Maps": [{"MapId": "000_vnq_tutorial"}, {"MapId": "a", "Generic": [)" + won + "," + won + "," +
        won + "," + won + R"(]}, {"MapId": "b", "LastPlayedLevelNumber": 0}]})");
  EXPECT_EQ(Maps().CurrentMapId(), "b");
  // Back from "b" and on from "a" both skip "new", for which the saved game has no entry.
  EXPECT_EQ(Maps().GetPreviousMapId(), "a");
  Maps().SwitchMaps("a");
  EXPECT_EQ(Maps().GetNextMapId(), "b");

  // Who came into it with an earlier version can play it, and travel on.
  Maps().SwitchMaps("new");
  game->Run(0.1);
  Start();
  Maps().SwitchMaps("new");
  EXPECT_TRUE(Maps().IsLevelPlayable(Level(0)));
  EXPECT_FALSE(Maps().IsCurrentLastLevelWon());
  // Its last level is not won, but "b" was reached long ago and stays the next location.
  EXPECT_EQ(Maps().GetNextMapId(), "b");
}

TEST_F(ProgressTest, ALocationThatIsResetStaysUnwon) {
  Start(inA);
  Win(Level(0));
  // The reference is held across the reset, so the reset must not destroy or clear the level it
  // points to.
  const MapLevel& ofLockedLocation = Level(0);
  Maps().DebugResetToMap("000_vnq_tutorial");
  EXPECT_TRUE(ofLockedLocation.IsWon()) << "screens may look at it until the restart";
  game->app.Step();
  Start();
  EXPECT_FALSE(Maps().IsMapUnlocked("a"));
  EXPECT_EQ(Maps().GlobalStarAmount(), 0);
}

TEST_F(ProgressTest, AnalyticsHearOfEachNewBadgeOnce) {
  Start(inA);
  // Counts the attempt that the event below reports as "attempts" 1.
  Level(0).IncrementSessionCount();
  Win(Level(0), 0, 4);
  Win(Level(0), 0, 4);
  Win(Challenge(0));
  std::vector<AnalyticsEvent> events = EventsFrom("star");
  // The stars of the first win and the medal account for all five. The second, equal win adds
  // none.
  ASSERT_EQ(events.size(), 5u);
  EXPECT_EQ(events[0]["star_type"].Text(), R"("PuzzleSolved")");
  EXPECT_EQ(events[2]["star_type"].Text(), R"("Blasters")");
  EXPECT_EQ(
      events[3].parameters.Text(),
      R"({"album_id":"one","map_id":"a","type":"starBlasters","level":"1","attempts":1,"config_version":100000})");
  EXPECT_EQ(events[4].name + events[4]["level_id"].Text() + events[4]["amount"].Text(), R"(medal"c_0"1)");

  events = game->app.services.analytics.Events("level_unlock");
  ASSERT_EQ(events.size(), 2u);
  // The 5 stars are the 3 of the saved game and the 2 of this win, so the stars have to be counted
  // before the unlock is logged.
  EXPECT_EQ(events[1].parameters.Text(),
            R"({"level_number":2,"stars_global":5,"level_type":"Normal","config_version":100000})");
}

TEST_F(ProgressTest, FeaturesOpenWithTheLatestLevelButNotInTheIntroduction) {
  // Level 2 becomes the only threshold. Hammer has none and is open from the start of "a", while
  // Glove has to wait for the win of level 1.
  config.unlocking.feature.Clear();
  config.unlocking.feature["PowerUpHand"] = 2;
  Start(inA);
  const auto& unlocking = Get<UnlockingService>();
  using enum Dedoduva::PowerUpType;
  EXPECT_TRUE(unlocking.IsPowerUpUnlocked(Hammer));
  EXPECT_FALSE(unlocking.IsPowerUpUnlocked(Glove));
  EXPECT_FALSE(unlocking.IsPowerUpUnlocked(None));
  Win(Level(0));
  EXPECT_TRUE(unlocking.IsPowerUpUnlocked(Glove));

  Maps().SwitchMaps("000_vnq_tutorial");
  // The introduction closes even a power-up without a threshold. The feature query below still
  // answers yes, as its second argument is true.
  EXPECT_FALSE(unlocking.IsPowerUpUnlocked(Hammer));
  EXPECT_TRUE(unlocking.IsFeatureUnlocked(FeatureConst::PowerUpHand, true));
}

}  // namespace Vexo::Pimlo
