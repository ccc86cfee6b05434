#include "app/config/app_info.h"
#include "app/config/config_service.h"
#include "map/key_sights/key_sight_controller.h"
#include "map/popups/rating_request.h"
#include "map/popups/update_note.h"
#include "state/player/game_state_info_service.h"
#include "tests/map/map_test.h"

namespace Vexo::Pimlo {
namespace {

using testing::ElementsAre;

const Element yes = Words("General_Button_Yes"), no = Words("General_Button_No");

TEST(UpdateNote, IsDueOnceWhenTheApplicationReachesItsVersion) {
  const struct {
    const char *note, *lastChecked, *application;
    int level;
    bool isDue;
  } cases[] = {
      {"1.6", "1.4.0.0", "1.5.9", 7, false},   {"1.6", "1.5.0.0", "1.6", 7, true},
      {"1.6", "1.5.0.0", "2.0.1", 2, true},    {"1.6", "1.6.0.0", "1.7", 7, false},
      {"1.6", "0.0.0.0", "1.6", 1, false},     {"1.6.2", "1.5.0.0", "1.6.2", 7, true},
      {"1.6.2", "1.6.0.0", "1.6.2", 7, false}, {"1.6.2", "1.5.0.0", "1.6", 7, true},
  };
  for (const auto& [note, lastChecked, application, level, isDue] : cases)
    EXPECT_EQ(IsUpdateNoteDue(*Version::Parse(note), *Version::Parse(lastChecked),
                              *Version::Parse(application), level),
              isDue)
        << note << " after " << lastChecked << " in " << application;
}

class MapNoticesTest : public MapTest {
 protected:
  Task<> LoadMap() { return Create<LoadMapCommandAsync>()->Init({}).Execute(); }

  // The last arrival was in an older version of the game.
  void StartAfterAnUpdate() {
    StartInZandrel(2);
    Get<GameStateInfoService>().SetUpdatePopupShownVersion(Version(0, 9));
  }
  std::string ThisVersion() { return ToJsonSafeVersion(Get<AppInfo>().GetVersion()).Text(); }

  // The steps that were reported, each with the count of requests.
  std::vector<std::string> RatingSteps() {
    std::vector<std::string> steps;
    for (const AnalyticsEvent& event : game->app.services.analytics.Events("rating"))
      steps.push_back(*event["rating"].AsText() + " " + event["rating_count"].Text());
    return steps;
  }
  void AnswerRating(const std::vector<Element>& taps) {
    const Task<> request = Create<TryShowRatingsPopupCommand>()->Execute();
    for (const Element& tap : taps) {
      game->player.Tap(tap);
      game->Run(1);
    }
    game->Await(request);
  }
};

TEST_F(MapNoticesTest, TheUpdateNoteWaitsForAnArrivalWithoutALevelAndGivesItsGiftOnce) {
  config.updateNote = {Version(1, 0, 2), "crown"};
  StartAfterAnUpdate();
  const int coins = OwnedCoins();
  Create<CreateAndBindDedoduvaSessionCommand>()->Init(Level(2)).Execute();
  game->Await(LoadMap());

  LoadMap().Detach();
  game->player.WaitToSee(Words("PopupUpdateNote_Header"));
  // The application is killed while the note is open.
  Start(Stored().Get("GameState"));

  const Task<> arrival = LoadMap();
  game->player.WaitToSee(Words("PopupUpdateNote_Header"));
  game->player.PressBack();
  game->player.Tap("OkButton");
  game->player.WaitToSee(Words("x7"));
  game->Await(arrival);
  game->Await(LoadMap());
  EXPECT_EQ(OwnedCoins(), coins + 7);
  EXPECT_EQ(StoredGame().info.updatePopupShownVersion, ThisVersion());
}

TEST_F(MapNoticesTest, AnUpdateNoteWhoseGiftIsNotConfiguredStillCloses) {
  config.updateNote = {Version(1, 0), "nothing"};
  StartAfterAnUpdate();
  const Task<> arrival = LoadMap();
  game->player.Tap("OkButton");
  game->Await(arrival);
  EXPECT_THAT(Reports().back(), testing::EndsWith("not configured: nothing"));
  EXPECT_EQ(StoredGame().info.updatePopupShownVersion, ThisVersion());
}

TEST_F(MapNoticesTest, TheBackKeyAsksBeforeItQuits) {
  StartInZandrel(0);
  const Task<> arrival = LoadMap();
  game->app.device.phone.keys.Press(Key::Escape);  // While the map loads, the key does nothing.
  game->app.Step();
  game->app.device.phone.keys.Release(Key::Escape);
  game->Await(arrival);
  const Element question = Words("PopupQuitGame_Body");
  EXPECT_FALSE(game->player.Sees(question));
  game->player.PressBack();
  game->player.WaitToSee(question);
  game->player.PressBack();
  game->Run(1);
  EXPECT_FALSE(game->player.Sees(question));
  game->player.PressBack();
  game->player.Tap(no);
  game->Run(1);
  EXPECT_FALSE(game->app.application.IsOver());
  game->player.PressBack();
  game->player.Tap(yes);
  game->RunUntil([&] { return game->app.application.IsOver(); }, 0.1);
}

TEST_F(MapNoticesTest, TheRatingIsAskedForAfterAKeySightUntilThePlayerTicksTheBox) {
  maps[1].keySights[1] = {.id = zandrel + "_bridge", .displayRatingsPopup = true};
  StartInZandrel(0);
  Arrive();
  Player& player = game->player;
  player.Tap(Get<KeySightControllerProvider>().GetController(zandrel + "_bridge")->Button());
  player.Tap(Words("PopupKeySight_Button_Unlock"));
  player.Tap(Words("PopupLocationComplete_Button_Yes"));
  player.Tap("ZoomInUIView/Root/SafeZone/Close");
  player.Tap(yes);
  player.Tap("Again/Toggle");
  player.Tap("Again/Toggle");
  player.PressBack();
  player.Tap(Words("PopupRating_Button_Later"));
  player.WaitToSee(ButtonOf("Level1"));

  AnswerRating({yes, "Again/Toggle", "NoButton"});
  AnswerRating({});
  EXPECT_THAT(RatingSteps(), ElementsAre("1_open 1", "2_like 1", "3_like_no 1", "1_open 2", "2_like 2",
                                         "deactivate 2", "3_like_no 2"));
  EXPECT_TRUE(StoredGame().info.hasRatedGame);
  EXPECT_THAT(game->app.openedUrls, ElementsAre());
}

TEST_F(MapNoticesTest, WhoDislikesTheGameGoesToSupportAndWhoLikesItToTheStore) {
  StartInZandrel(2);
  Arrive();
  const_cast<PlatformVersionConfig&>(Get<IConfigService>().PlatformVersionConfig()).storeUrl =
      "https://store.example";
  AnswerRating({no, no});
  EXPECT_TRUE(game->app.pages.empty());
  AnswerRating({no, yes});
  Json told = game->app.services.supportDesk.LastSent();
  EXPECT_EQ(told["Metadata"]["level"], Json(3));
  EXPECT_EQ(told["Metadata"]["map"], Json(zandrel));
  EXPECT_EQ(told["Metadata"]["hs-tags"].Text(), R"(["feedback"])");
  EXPECT_FALSE(StoredGame().info.hasRatedGame);

  AnswerRating({yes, yes});
  game->Run(0.1);
  EXPECT_THAT(game->app.openedUrls, ElementsAre("https://store.example"));
  EXPECT_TRUE(StoredGame().info.hasRatedGame);
  EXPECT_THAT(RatingSteps(),
              ElementsAre("1_open 1", "2_dislike 1", "3_dislike_no 1", "1_open 2", "2_dislike 2",
                          "3_dislike_contact 2", "1_open 3", "2_like 3", "3_like_rate 3"));
}

}  // namespace
}  // namespace Vexo::Pimlo
