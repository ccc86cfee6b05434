/*
 * Drives the headless game against a server under the test's control and checks which remote
 * content ends up loaded, what is counted as a download and what the player sees meanwhile. In the
 * first group, Publish must come before Prepare, because it both scripts the server and hands the
 * table of catalog names to the remote content service. A response that is meant to fail is
 * scripted after Publish, which would otherwise replace it with a good one. The second group
 * travels through the real tour, and its device folder outlives each restart of the game, so a
 * later start finds what an earlier one fetched.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/config/app_info.h"
#include "map/download/download_screens.h"
#include "map/download/prepare_remote_content_command.h"
#include "platform/device/files.h"
#include "platform/device/temporary_folder.h"
#include "state/commands/cheats.h"
#include "state/maps/map_state_service.h"
#include "state/seams/navigator.h"
#include "tests/support/game.h"
#include "ui/transitions/transition_screen_controller.h"

namespace Vexo::Pimlo {
namespace {

using testing::ElementsAre;

const Element okButton = Words("General_Button_Ok"), backButton = Words("General_Button_Back");

std::vector<std::string> Downloads(Game& game) {
  std::vector<std::string> names;
  for (const AnalyticsEvent& event : game.app.services.analytics.Events("remote_download"))
    names.push_back(*event["name"].AsText());
  return names;
}

// The catalog "x" on a server that the test scripts. Each of its bundles holds a text of the bundle's name.
class PrepareContentTest : public testing::Test {
 protected:
  struct Part {
    std::string name, text;
  };
  static inline const std::string server = "https://content.example/Android/";

  // The hash covers the path and the text, and it is part of the address. A part that is published
  // again unchanged keeps its address, while "tale" with the text "new" lies elsewhere than "tale"
  // with the text "old".
  static std::string HashOf(const Part& part) {
    return ContentHash().Add("texts/" + part.name + ".txt", part.text).Text();
  }
  static std::string LocationOf(const Part& part) {
    return server + part.name + "_" + HashOf(part) + ".bundle";
  }
  static std::string BytesOf(const Part& part) {
    return WriteBundle({{"texts/" + part.name + ".txt", part.text}});
  }
  void Serve(const Part& part) { game.app.server.Script(LocationOf(part), {{.body = BytesOf(part)}}); }

  // The configuration names this version from now on, and the server has it. Gives the version's hash.
  std::string Publish(const std::string& id, const std::vector<Part>& parts) {
    Catalog catalog;
    for (const Part& part : parts) {
      catalog.bundles.push_back({part.name, HashOf(part), LocationOf(part), {part.name}});
      Serve(part);
    }
    // The hash is taken over the id and the same JSON that is served below, so the catalog must
    // not change between the two calls of WriteJson.
    const std::string hash = ContentHash().Add(id, WriteJson(catalog)).Text();
    // The table keeps the entries of earlier calls: a second catalog joins the first, and a second
    // version of "x" replaces the one before.
    names[id] = GetCatalogFileName(id, hash);
    game.app.server.Script(server + names[id], {{.body = WriteJson(catalog)}});
    Remote().Init({.remoteLoadPath = "https://content.example"}, names, false,
                  [](const ErrorText& error) { ADD_FAILURE() << error.message; });
    return hash;
  }

  Task<bool> Prepare(const std::string& mapId = "x") {
    return game.Get<Container>()->Create<PrepareRemoteContentCommandAsync>()->Init(mapId, true).Execute();
  }
  RemoteContentService& Remote() { return *game.Get<RemoteContentService>(); }
  // Reads the hash from the name of the loaded file. A catalog for "x" must be loaded already,
  // since the result of the search is dereferenced unchecked.
  std::string LoadedHash() {
    return GetCatalogIdAndHash(Remote().FindLoadedCatalog("x")->file.string()).hash;
  }
  std::string TextOf(const std::string& name) { return *game.app.content.Get<std::string>(name); }

  CatalogTable names;
  Game game;
};

TEST_F(PrepareContentTest, AnOutdatedCatalogStaysUntilTheBundlesOfTheNewOneAreHere) {
  const Part kept{"map", "same"}, tale{"tale", "new"}, song{"song", "added"};
  const std::string old = Publish("x", {kept, {"tale", "old"}});
  ASSERT_TRUE(game.Await(Prepare()));

  const std::string fresh = Publish("x", {kept, tale, song});
  // Publish has just made the song available, so the failure has to be scripted after it. The
  // catalog and the tale can still be fetched.
  game.app.server.Script(LocationOf(song), {{.status = 404}});
  const Task<bool> givenUp = Prepare();
  game.player.Tap(backButton);
  EXPECT_FALSE(game.Await(givenUp));
  EXPECT_EQ(LoadedHash(), old);
  EXPECT_EQ(TextOf("tale"), "old");

  const Task<bool> retried = Prepare();  // This time the catalog itself is on the device.
  game.player.WaitToSee(okButton);
  EXPECT_EQ(LoadedHash(), old);
  // The song must be back before the tap, because the tap starts the next attempt.
  Serve(song);
  game.player.Tap(okButton);
  EXPECT_TRUE(game.Await(retried));
  EXPECT_EQ(LoadedHash(), fresh);
  EXPECT_EQ(TextOf("tale"), "new");
  // Everything is here by now, so this run succeeds without adding a third event to those counted
  // below.
  EXPECT_TRUE(game.Await(Prepare()));

  auto events = game.app.services.analytics.Events("remote_download");
  ASSERT_EQ(events.size(), 2u);
  // The second event counts the changed tale and the added song. The map has the same text and
  // address in both versions and is left out of the size.
  EXPECT_EQ(events[1]["size"], Json(static_cast<int>(BytesOf(tale).size() + BytesOf(song).size())));
}

TEST_F(PrepareContentTest, NeitherMissingCardsNorADamagedCopyOfTheCatalogHoldThePlayerUp) {
  const Part cards{"cards", "one"};
  Publish("global_collectibles", {cards});
  game.app.server.Script(LocationOf(cards), {{.status = 500}});
  Publish("x", {{"tale", "whole"}});
  // The file has the name of the good catalog, but holds a JSON list in place of the catalog's
  // object. Preparing must still succeed.
  game.app.device.files.Write("catalogs/" + names["x"], "[7]");
  EXPECT_TRUE(game.Await(Prepare()));
  EXPECT_EQ(TextOf("tale"), "whole");

  Serve(cards);
  EXPECT_TRUE(game.Await(Prepare()));
  // The order shows that "x" was complete after the first run, and that the cards were made up for
  // in the second.
  EXPECT_THAT(Downloads(game), ElementsAre("x", "global_collectibles"));
}

TEST_F(PrepareContentTest, TheScreenTellsWhatRemainsAndNeverLessThanNothing) {
  const Part tale{"tale", "slow"};
  Publish("x", {tale});
  // The delay keeps the download under way while the test feeds the screen its own numbers.
  game.app.server.Script(LocationOf(tale), {{.body = BytesOf(tale), .delay = 3}});
  const Task<bool> prepared = Prepare();
  game.player.WaitToSee(Words("Reading x..."));
  auto& screen = *game.Get<DownloadingScreenSceneController>();
  const ProgressBarView& bar = *screen.sceneRoot->progressBarView;
  screen.UpdateDownloadingInfo("", 2000, 1500);
  // A total of zero leaves the bar and the text as the call before set them: 1500 of 2000 is 0.75,
  // with 500 remaining.
  screen.UpdateDownloadingInfo("", 0, 0);
  EXPECT_EQ(bar.Value(), 0.75f);
  EXPECT_EQ(bar.infoText->GetText(), "Downloading: 500.0 Bytes remaining");
  // Unlimited, 2500 of 2000 would give 1.25 and -500 remaining. The bar stops at 1 and the text at
  // 0.
  screen.UpdateDownloadingInfo("", 2000, 2500);
  EXPECT_EQ(bar.Value(), 1);
  EXPECT_EQ(bar.infoText->GetText(), "Downloading: 0.0 Bytes remaining");
}

// The real tour, and the content that the build has packed.
class TravelTest : public testing::Test {
 protected:
  static inline const std::string windmillHill = "000_vnq_tutorial", zandrel = "001_vnq_zandrel";

  void Start(Game::Until until, bool isOnline) {
    // The old game has to be gone before the next one opens the same device folder.
    game.reset();
    game.emplace(HeadlessSetup{.deviceFolder = folder / "device", .serverFolder = folder / "server"}, until,
                 [=](Headless& app) { app.server.isReachable = isOnline; });
  }
  Task<> SetOff() { return game->Get<INavigator>()->TravelTo(zandrel); }
  const std::string& Here() { return game->Get<MapStateService>()->CurrentMapId(); }

  // Declared before the game, so that it is destroyed after it and the folders exist for as long
  // as the game runs.
  TemporaryFolder folder;
  std::optional<Game> game;
};

TEST_F(TravelTest, WithoutANetworkThePlayerTurnsBackAndWhatWasFetchedOnceIsKept) {
  Start(Game::Until::FirstScreen, false);
  const Task<> turnedBack = SetOff();
  game->player.Tap(okButton);
  // Time for the second attempt to fail as well, which brings the question back for the other
  // answer.
  game->Run(1);
  game->player.Tap(backButton);
  game->Await(turnedBack);
  EXPECT_EQ(Here(), windmillHill);
  EXPECT_TRUE(game->player.CanTap("LevelI/Body/Button"));
  // A journey that was broken off must not leave its destination unlocked.
  EXPECT_EQ(game->Get<MapStateService>()->GetUnlockedMaps().size(), 1u);

  game->app.server.isReachable = true;
  const Task<> journey = SetOff();
  game->player.WaitToSee("ContinueButton");
  // Back has no effect at this point: it neither asks about quitting nor calls off the journey,
  // which ends with the button below.
  game->player.PressBack();
  game->Run(2);
  EXPECT_FALSE(game->player.Sees(Words("PopupQuitGame_Title")));
  EXPECT_FALSE(game->player.Sees("ProgressBarView/InfoText"));
  EXPECT_EQ(Here(), windmillHill);
  game->player.Tap("ContinueButton");
  game->Await(journey);
  EXPECT_THAT(Downloads(*game), ElementsAre("album_season_1_collectibles", "001_vnq_zandrel"));
  EXPECT_THAT(game->app.content.LoadedBundles(), testing::Contains(zandrel));
  EXPECT_EQ(game->Get<SceneControllerService>()->GetLoadedController<DownloadingScreenSceneController>(),
            nullptr);

  // Without a network again, the new game can open Zandrel only from what the device folder kept.
  Start(Game::Until::FirstScreen, false);
  EXPECT_EQ(Here(), zandrel);
  game->player.WaitToSee("Level1/Body/Button");
}

TEST_F(TravelTest, ALocationThatThePlayerStandsInCanOnlyBeTriedAgain) {
  Start(Game::Until::LoadingScreen, false);
  // Puts the player in Zandrel without a journey, so its content has not been fetched when the map
  // is loaded.
  game->Get<Container>()->Create<ProgressCheats>()->DebugSwitchMaps(zandrel);
  const Task<> load = game->Get<INavigator>()->LoadMap(TransitionScreenType::LoadingScreen);
  game->player.WaitToSee(okButton);
  game->player.PressBack();
  EXPECT_FALSE(game->player.Sees(backButton));
  game->app.server.isReachable = true;
  game->player.Tap(okButton);
  game->Await(load);
  EXPECT_TRUE(game->player.CanTap("Level1/Body/Button"));
}

TEST_F(TravelTest, ABuildThatHasEverythingAsksNoServer) {
  Start(Game::Until::FirstScreen, false);
  // The instance is handed out as const, hence the cast. With the server out of reach, a journey
  // that waited for a download could not end here.
  const_cast<AppInfoObject&>(game->Get<AppInfo>()->Instance()).isOtaEnabled = false;
  const Task<> journey = SetOff();
  game->player.Tap("ContinueButton");
  game->Await(journey);
  EXPECT_EQ(Here(), zandrel);
}

}  // namespace
}  // namespace Vexo::Pimlo
