/*
 * Tests the daily pursuits from the draw through counting and claiming to their replacement.
 * Counts go in by type and sub-definition, and the tests read each slot as a short text with its
 * progress. A pursuit is due 18 hours after it was drawn, but a finished one stays until it is
 * claimed. Moving the clock replaces nothing by itself, so the helper asks for a refresh after
 * each move.
 */
#include "state/pursuits/daily_pursuit_state_service.h"

#include "app/core/time_service.h"
#include "tests/support/badge.h"
#include "tests/support/small_tour.h"

namespace Vexo::Pimlo {

using testing::Contains;
using testing::ElementsAre;

// Two slots and three pursuits. The weights decide the first draws: "pieces", then "stars".
class PursuitsTest : public SmallTourTest {
 protected:
  PursuitsTest() {
    config.rewardBundles.push_back({"fee", {Coins(30)}});
    // Each pursuit needs a goal to be reached: 10 pieces, 1 hammer or 4 stars. The single reward
    // is worth 30 coins, so the balance tells how many claims were paid.
    config.dailyPursuits = {.pursuits = {{"pieces", PursuitType::Pieces, "Mental", 10, 1},
                                         {"hammer", PursuitType::PowerUp, "Hammer", 1, 0},
                                         {"stars", PursuitType::Stars, std::nullopt, 4, 0}},
                            .rewardIds = {"fee"},
                            .refreshHour = 6,
                            .pursuitCount = 2};
  }

  DailyPursuitStateService& Service() { return Get<DailyPursuitStateService>(); }
  // "pieces 3" for each slot.
  std::vector<std::string> Slots() {
    std::vector<std::string> slots;
    // A slot without a config is empty, and its state is not read.
    for (const PursuitController& pursuit : Service().Pursuits())
      slots.push_back(pursuit.config ? pursuit.config->id + " " + std::to_string(pursuit.state->progress)
                                     : "none");
    return slots;
  }
  void Count(PursuitType type, std::optional<std::string> subDefinition, int count) {
    PursuitCounts counts;
    counts[{type, std::move(subDefinition)}] = count;
    Service().UpdatePursuits(counts);
  }
  void RefreshAfter(Span span) {
    game->app.MoveClock(span);
    Service().RefreshAll();
  }
};

TEST_F(PursuitsTest, CountOnlyWhatMatchesExactlyAndPayOnce) {
  Start();
  FakeBadge badge;
  Get<NotificationService>().Register(NotificationType::Pursuits, &badge);
  // Each of these three misses a pursuit by one part of the key: the case of the name, the type,
  // or having a sub-definition at all. The 50 would finish either pursuit if it were counted.
  Count(PursuitType::Pieces, "mental", 50);
  Count(PursuitType::Blaster, "Mental", 50);
  Count(PursuitType::Stars, "", 50);
  Count(PursuitType::Stars, std::nullopt, 3);
  EXPECT_THAT(Slots(), ElementsAre("pieces 0", "stars 3"));
  EXPECT_EQ(badge.shown, "hidden");
  EXPECT_FALSE(Service().Claim(1));

  Count(PursuitType::Pieces, "Mental", 12);
  Count(PursuitType::Stars, std::nullopt, 1);
  // The badge stays as long as a finished pursuit waits, so the first of the two claims does not
  // hide it.
  EXPECT_EQ(badge.shown, "0");
  EXPECT_EQ(Service().Claim(0).value().size(), 1u);
  EXPECT_EQ(badge.shown, "0");
  EXPECT_TRUE(Service().Claim(1));
  EXPECT_EQ(badge.shown, "hidden");

  game->Run(0.1);
  Start();
  // Progress is not cut at the goal: 12 of 10 pieces are stored as 12.
  EXPECT_THAT(Slots(), ElementsAre("pieces 12", "stars 4"));
  // The claim was saved too. A second one is refused and reported, and the coins stay at 2 times
  // 30.
  EXPECT_FALSE(Service().Claim(0));
  EXPECT_THAT(Reports(), Contains("(silent)Could not claim pursuit! pieces"));
  EXPECT_EQ(OwnedCoins(), 60);
}

TEST_F(PursuitsTest, AreReplacedWhenDueButAFinishedOneWaitsForItsClaim) {
  Start();
  Count(PursuitType::Pieces, "Mental", 10);
  Count(PursuitType::Stars, std::nullopt, 1);
  RefreshAfter(Span::Hours(18) - Span::Minutes(1));
  EXPECT_THAT(Slots(), ElementsAre("pieces 10", "stars 1"));
  RefreshAfter(Span::Minutes(2));
  // Stars had 1 of 4 and makes way for the pursuit that was in no slot. Pieces is just as old but
  // finished, so it stays.
  EXPECT_THAT(Slots(), ElementsAre("pieces 10", "hammer 0"));
  const auto events = game->app.services.analytics.Events("pursuit");
  ASSERT_EQ(events.size(), 1u);
  EXPECT_EQ(events[0]["pursuit_id"], Json("stars"));
  EXPECT_EQ(events[0]["pursuit_progress"], Json(0.25));

  Service().Claim(0);
  // The claimed pursuit was overdue, so the claim replaces it at once, without another refresh.
  EXPECT_THAT(Slots(), ElementsAre("stars 0", "hammer 0"));
}

TEST_F(PursuitsTest, TheNextRefreshIsWhenOneIsReallyReplaced) {
  Start();
  // Goes to 3 seconds before the announced time, where the slots must be unchanged, and then up to
  // it, where they must differ. The clock stays there, so each call continues from the one before.
  const auto expectIn = [&](Span span) {
    const Span told = Service().NextRefresh() - Get<TimeService>().UtcNow();
    EXPECT_NEAR(told.TotalSeconds(), span.TotalSeconds(), 2);
    const std::vector<std::string> before = Slots();
    RefreshAfter(told - Span::Seconds(3));
    EXPECT_EQ(Slots(), before);
    RefreshAfter(Span::Seconds(3));
    EXPECT_NE(Slots(), before);
  };
  expectIn(Span::Hours(18));

  // One is finished, and claimed only when it is overdue. So it is followed by one that is drawn later than
  // the other.
  Count(PursuitType::PowerUp, "Hammer", 1);
  expectIn(Span::Hours(18));
  game->app.MoveClock(Span::Hours(5));
  ASSERT_TRUE(Service().Claim(0));
  // The other slot was drawn 5 hours before this claim and has 13 of its 18 hours left. When those
  // are over, the slot drawn at the claim has 18 - 13 = 5 left, which the last call expects.
  expectIn(Span::Hours(13));
  expectIn(Span::Hours(5));
}

TEST_F(PursuitsTest, ASlotThatTheConfigurationHasLostIsDrawnAgainAndAFinishedOneStillPays) {
  Start(R"({"DailyPursuits": [{"Id": "gone", "Progress": 5, "RewardId": "fee"},
                              {"Id": "pieces", "Progress": 10, "RewardId": "gone"},
                              {"Id": "beyond the last slot"}]})");
  // The unknown pursuit gives way to "stars", as "pieces" holds the other slot. The finished one
  // keeps its place although its reward is unknown, and is paid with the configured one.
  EXPECT_THAT(Slots(), ElementsAre("stars 0", "pieces 10"));
  EXPECT_THAT(Reports(), Contains("(silent)Missing config saved gone"));
  EXPECT_TRUE(Service().Claim(1));
  EXPECT_EQ(OwnedCoins(), 30);
  // The third entry lies beyond the two slots but is kept in the saved game.
  EXPECT_EQ(StoredGame().dailyPursuits[2].id, "beyond the last slot");
}

TEST_F(PursuitsTest, WithTooFewPursuitsASlotStaysEmptyAndTheOtherBeginsAgain) {
  config.dailyPursuits.pursuits.resize(1);
  Start();
  Count(PursuitType::Pieces, "Mental", 10);
  EXPECT_THAT(Slots(), ElementsAre("pieces 10", "none"));
  EXPECT_FALSE(Service().Claim(1));
  Service().Claim(0);
  RefreshAfter(Span::Days(1));
  // The only pursuit may follow itself, with its progress back at 0. It is not put into both
  // slots.
  EXPECT_THAT(Slots(), ElementsAre("pieces 0", "none"));
}

TEST_F(PursuitsTest, NoneIsOfferedThatCouldNotBePaid) {
  config.dailyPursuits.rewardIds = {"gone"};
  Start();
  EXPECT_THAT(Slots(), ElementsAre("none", "none"));
}

}  // namespace Vexo::Pimlo
