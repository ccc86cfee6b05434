/*
 * Tests the refill of stamina, first as a bare calculation and then through the service with a
 * moving clock. The rule takes the amount, the end of the timer and the present time, and tells
 * how much is due and when the timer ends next. The service applies it when the amount is read.
 */
#include "state/maps/rested_bonus_state_service.h"
#include "tests/support/small_tour.h"

namespace Vexo::Pimlo {

TEST(StaminaRule, BringsBackAllAtOnceOrOneAtATime) {
  const DateTime now = DateTime::Of({2026, 3, 2, 9, 10, 0}, TimeKind::Utc);
  const auto ago = [&](int minutes) { return now - Span::Minutes(minutes); };
  // The last value chooses between all at once (false) and one at a time (true). A span of zero
  // brings nothing back.
  const StaminaRule meter{5, Span::Hours(6), false}, lives{5, Span::Minutes(30), true}, never{5, {}, true};
  const struct {
    const StaminaRule& rule;
    int stamina;
    DateTime timerEnd;
    int amount, minutesToNext;
  } cases[] = {
      {meter, 3, ago(1), 2, 360}, {meter, 3, ago(0), 0, 0},   {meter, 5, ago(999), 0, 0},
      {meter, 7, ago(999), 0, 0}, {lives, 1, ago(75), 3, 15}, {lives, 4, ago(75), 1, 15},
      {lives, 1, ago(30), 2, 30}, {lives, 0, {}, 5, 20},      {never, 0, ago(75), 0, 0},
  };
  for (const auto& c : cases) {
    // No refill is read as amount 0 and a timer that ends now, hence the rows with 0 and 0.
    const auto refill = c.rule.DueRefill(c.stamina, c.timerEnd, now).value_or(StaminaRule::Refill{0, now});
    EXPECT_EQ(refill.amount, c.amount) << "case " << &c - cases;
    EXPECT_EQ(refill.timerEnd - now, Span::Minutes(c.minutesToNext)) << "case " << &c - cases;
  }
}

class StaminaTest : public SmallTourTest {
 protected:
  RestedBonusStateService& Stamina() { return Get<RestedBonusStateService>(); }
  void Wait(int minutes) { game->app.MoveClock(Span::Minutes(minutes)); }
};

TEST_F(StaminaTest, TheMeterIsSpentAfterTheIntroductionAndFillsWhenItIsRead) {
  Start();
  Stamina().TryDecrementStamina();
  Stamina().IncrementStamina();
  EXPECT_EQ(Stamina().GetAmount(), 5);

  Maps().SwitchMaps("a");
  // The sixth finds nothing to take and must not go below zero, or the increment would not lead to
  // 1.
  for (int i = 0; i < 6; i++) Stamina().TryDecrementStamina();
  EXPECT_FALSE(Stamina().IsRested());
  Stamina().IncrementStamina();
  std::vector<int> heard;
  // The handler reads the amount itself, so the new amount has to be in place before the signal,
  // and this read must not raise it again.
  Stamina().staminaRefilled.Add([&] { heard.push_back(Stamina().GetAmount()); });
  Wait(359);
  EXPECT_EQ(Stamina().GetAmount(), 1);
  Wait(2);
  EXPECT_EQ(Stamina().GetAmount(), 5);
  EXPECT_THAT(heard, testing::ElementsAre(5));
  EXPECT_EQ(Stamina().StillEmptyTime(), Span::Hours(6));

  Wait(1000);
  Stamina().TryDecrementStamina();
  EXPECT_EQ(Owned(CurrencyType::Stamina), 5) << "the refill that was due follows the spending";
  EXPECT_THAT(Reports(), testing::IsEmpty());
}

TEST_F(StaminaTest, TheCountdownOfLivesBeginsWithTheFirstOneLost) {
  Start(inA, [](Headless& app) {
    app.hasNetwork = true;
    app.services.database.Connect(true);
    app.services.remoteConfig.SetOnServer({{"LivesSystem", "B"}});
  });
  ASSERT_TRUE(Stamina().IsEnergyTest());
  Wait(100);
  Stamina().TryDecrementStamina();
  Wait(10);
  Stamina().TryDecrementStamina();
  // The 100 minutes before the first loss do not count. The second loss, 10 minutes later, does
  // not restart the 30 minutes, so 20 are left.
  EXPECT_EQ(Stamina().GetAmount(), 2);
  EXPECT_EQ(Stamina().StillEmptyTime(), Span::Minutes(20));
  Wait(21);
  EXPECT_EQ(Stamina().GetAmount(), 3);
}

TEST_F(StaminaTest, WithoutItsSettingsThereIsNone) {
  config.restedBonus.reset();
  Start(inA);
  Stamina().TryDecrementStamina();
  Stamina().IncrementStamina();
  EXPECT_EQ(Stamina().GetAmount(), 0);
}

}  // namespace Vexo::Pimlo
