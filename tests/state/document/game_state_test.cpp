/*
 * Checks how a saved game is read from JSON and written back, without starting the game itself.
 * The first test pins the format by a round trip; the others feed in damaged, doubled or unknown
 * values and expect the loss to stay with the value concerned.
 */
#include "state/document/game_state.h"

#include <gtest/gtest.h>

#include "platform/headless/headless.h"
#include "platform/record/record.h"

namespace Vexo::Pimlo {

// Players' saved games have these keys. The zeros are those whose absence would mean something else.
TEST(GameState, KeepsEveryValueUnderItsKey) {
  // Parsing and printing first removes the layout of this literal, so that the comparison below is
  // about keys, values and their order. A key that is renamed, moved or left out when writing
  // makes the texts differ.
  const std::string text = Json::Parse(R"({
    "DailyPursuits": [{"Id": "p", "CreationDate": "2026-03-01T08:00:00Z", "Progress": 12, "RewardId": "r", "IsClaimed": true}],
    "Info": {"PlayerSeed": 0, "HasRatedGame": true, "RatingsPopupCount": 2, "SyncTimeStamp": "03/02/2026 09:00:00",
             "FirstLogin": "2026-01-01T00:00:00Z", "UpdatePopupShownVersion": "1.4.0.0",
             "UpdatePopupShownTimeStamp": "2026-01-02T00:00:00Z", "PlayedTutorials": "A,B"},
    "Maps": [{"MapId": "a", "LastPlayedLevelNumber": 0, "UnlockedKeySightIds": ["well"], "KeySightsIngredientsOrder": [[2, 1]],
              "Generic": [{"Stars": 0, "UnlockedStars": ["Blasters", "PuzzleSolved"], "Count": 3, "NeedsUnlock": true, "IsCrownUnlocked": true}],
              "Action": [{"UnlockedStars": [], "Medals": 0}], "DropListOffset": 0}],
    "Resources": {"Currencies": {"Stamina": 0, "Coins": 5}, "Boosters": {"Placement": 1}, "PowerUps": {"Glove": 2}},
    "RewardedAds": {"AdStates": [
      {"Id": "ad.rbs", "ChargesLeft": -1, "RechargeTime": "2026-03-03T00:00:00Z", "Type": 1},
      {"Id": "ad.sequential", "Type": 2, "SelectedReward": ["x", "y"]}]},
    "Crafting": {"Collectibles": {"z": 1, "a": 0}, "RecipesAvailableAmount": {"r": 0},
                 "RecipesRefreshTimerEnd": "2026-03-04T00:00:00Z", "Notify": false},
    "Shop": {"History": [{"Id": "p", "Date": "2026-02-01T00:00:00Z"},
                         {"Id": "q", "Date": "2026-02-01T01:00:00Z", "TransactionId": "t", "IsOwed": true}],
             "Offers": [{"Id": "o", "StartDate": "2026-02-02T00:00:00Z", "ExpireDate": "2026-02-03T00:00:00Z", "CurrentAmount": 1, "MaxAmount": 2}],
             "ConSenOffers": [{"Id": "spent"}, {"Id": "open", "CanActivateCount": 1}]},
    "LoginBonus": {"Queue": [0, 2], "Expiration": "2026-03-05T00:00:00Z", "IsClaimed": true, "LastClaimed": "2026-03-02T00:00:00Z",
                   "ForcedConfig": {"Type": "Booster", "SubType": "Smart", "Amount": 1}},
    "Tutorial": {"Counts": {"t": 1}},
    "CompatibleGameVersionConfig": {"IOS": {"MinVersion": "0.0", "RecommendedVersion": "0.0", "StoreUrl": ""},
                                    "Android": {"MinVersion": "1.2.0.0", "RecommendedVersion": "1.3.0.0", "StoreUrl": "u"}},
    "RestedBonusState": {"StaminaRefreshTimerEnd": "2026-03-06T00:00:00Z"},
    "FirstTouchTimestamp": "2026-01-01T00:00:00Z", "IsMigratedToStackedStarSystem": true, "IsMigratedToNewCrownSystem": true
  })")
                               .Text();
  const auto state = ReadJson<GameState>(text);
  EXPECT_EQ(WriteJson(state), text);
  EXPECT_EQ(state.GetCoins(), 5);
  // Both stars come from the list of unlocked stars; the level's older count says 0.
  EXPECT_EQ(state.GetGlobalStarCount(), 2);
}

TEST(GameState, TheFurthestLevelIsOneThatHasAState) {
  const std::pair<const char*, int> cases[] = {
      {R"({"LastPlayedLevelNumber": 10, "Generic": [{}, {}, {}]})", 2},
      {R"({"LastPlayedLevelNumber": 1, "Generic": [{}, {}, {}]})", 1},
      {R"({"LastPlayedLevelNumber": 3})", 0},  // One less would count the whole location as won.
      {R"({"Generic": [{}]})", MapState::completed},
  };
  for (const auto& [text, furthest] : cases)
    EXPECT_EQ(ReadJson<MapState>(text).lastPlayedLevelNumber, furthest) << text;
}

TEST(GameState, ALevelHoldsEachKindOfStarOnce) {
  using enum StarType;
  const std::pair<std::string, std::vector<StarType>> cases[] = {
      {R"(["Turns", "PuzzleSolved", "Turns", "Turns"])", {Turns, PuzzleSolved}},
      {R"(["PuzzleSolved", "OfANewerVersion"])", {PuzzleSolved}},  // An unknown name reads as the first kind.
      {R"([0, 7, 2])", {PuzzleSolved, Blasters}},
  };
  for (const auto& [stars, kept] : cases) {
    const auto map = ReadJson<MapState>(R"({"Generic": [{"UnlockedStars": )" + stars + "}]}");
    EXPECT_EQ(map.generic[0].unlockedStars, kept) << stars;
  }
}

TEST(GameState, AnUnreadableDateCostsOnlyTheDate) {
  Headless app;
  const auto state = ReadJson<GameState>(R"({"Resources": {"Currencies": {"Coins": 9}},
    "RestedBonusState": {"StaminaRefreshTimerEnd": "13434-10-13T06:39:59Z"},
    "LoginBonus": {"Queue": [2], "LastClaimed": "yesterday"}})");
  EXPECT_EQ(state.GetCoins(), 9);
  EXPECT_FALSE(state.restedBonusState.staminaRefreshTimerEnd.IsSet());
  EXPECT_EQ(state.loginBonus.queue.size(), 1u);
}

TEST(GameState, ABadAdvertisementCostsOnlyItsOwnState) {
  // The headless application has to exist before the text is read, because the reports counted at
  // the end are collected in it.
  Headless app;
  const auto state =
      ReadJson<GameState>(R"({"Resources": {"Currencies": {"Coins": 9}}, "RewardedAds": {"AdStates": [
    {"Id": "ad.sequential", "SelectedReward": ["x"]}, {"Id": "newer", "Type": 9}, {"Id": 5}, {"Id": "ad.rbs", "Type": 0}]}})");
  // The entry without a type gets 2 from its id, and ad.rbs is written with 1 although the text
  // says 0. The unknown type 9 and the id that is a number are dropped, with one report each.
  EXPECT_EQ(
      WriteJson(state.rewardedAds),
      R"({"AdStates":[{"Id":"ad.sequential","Type":2,"SelectedReward":["x"]},{"Id":"ad.rbs","Type":1}]})");
  EXPECT_EQ(state.GetCoins(), 9);
  EXPECT_EQ(app.services.crashReports.Reports().size(), 2u);
}

}  // namespace Vexo::Pimlo
