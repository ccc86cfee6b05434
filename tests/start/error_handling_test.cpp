#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <thread>

#include "app/life/back_button_service.h"
#include "app/life/global_error_handler.h"
#include "app/life/life_cycle_service.h"
#include "app/life/reload_application_command.h"
#include "app/scene/event_system_service.h"
#include "app/sound/sound_keys.h"
#include "platform/device/files.h"
#include "platform/device/temporary_folder.h"
#include "start/error_screens.h"
#include "state/player/resources_state_service.h"
#include "state/saving/game_state_service.h"
#include "state/seams/navigator.h"
#include "tests/support/back_key_counter.h"
#include "tests/support/game.h"
#include "ui/popups/popup_message_scene_controller.h"
#include "ui/transitions/transition_screen_controller.h"

namespace Vexo::Pimlo {

using testing::Contains;
using testing::ElementsAre;
using testing::Field;
using testing::HasSubstr;

class ErrorHandlingTest : public testing::Test {
 protected:
  ErrorHandlingTest() { game.app.errorsAreExpected = true; }
  std::vector<std::string> Shown() { return game.app.ShownTexts(); }

  Game game;
};

TEST_F(ErrorHandlingTest, TheFirstErrorEndsPlay) {
  game.Get<IEventSystemService>()->Enable<Game>(false);
  std::vector<std::string> heard;
  game.Get<GlobalErrorHandler>()->AddErrorReceived([&](const std::string& text) { heard.push_back(text); });
  std::thread([] { LogError("the curtain is stuck"); }).join();
  LogError("and the goose is gone");
  game.Run(0.2);
  EXPECT_THAT(heard, ElementsAre("the curtain is stuck"));
  EXPECT_THAT(game.app.services.crashReports.Reports(),
              ElementsAre(Field(&CrashReport::message, "the curtain is stuck")));
  EXPECT_THAT(Shown(), Contains(game.Get<LocalizationService>()->GetText("General_Button_Restart")));
  EXPECT_TRUE(game.Get<IEventSystemService>()->IsEnabled());
  EXPECT_EQ(GetLastError().message, "the curtain is stuck");

  game.app.Tap("ReleaseError/Panel/Buttons/Contact");
  Json sent = game.app.services.supportDesk.LastSent();
  EXPECT_EQ(sent["Metadata"]["error"], "the curtain is stuck");
  EXPECT_THAT(sent["Metadata"]["error-stack"].Text(), HasSubstr("TheFirstErrorEndsPlay"));
  EXPECT_THAT(sent["Metadata"]["hs-tags"].Text(), HasSubstr("crashed"));

  game.app.Tap("ReleaseError/Panel/Buttons/Restart");
  game.RunUntil([&] { return game.Get<LocalizationService>()->IsInitialized(); });
  EXPECT_EQ(game.app.Find("ReleaseError"), nullptr);
}

TEST_F(ErrorHandlingTest, LinesOfOutsideServicesAreOnlyReported) {
  LogExternal(LogKind::Error, "no answer");
  LogWarning("Remote Config: throttled");
  LogWarning("a crumb");
  game.Run(0.2);
  EXPECT_EQ(game.app.Find("ReleaseError"), nullptr);
  const std::vector<CrashReport> reports = game.app.services.crashReports.Reports();
  ASSERT_EQ(reports.size(), 2u);
  EXPECT_THAT(reports[0].message, HasSubstr("(silent)(log) This is an external log error"));
  EXPECT_THAT(reports[1].message, HasSubstr("Remote Config: throttled"));
}

TEST_F(ErrorHandlingTest, AFailedStartOffersToQuit) {
  ShowErrorScreen({LogKind::Exception, "no services", ""}, false);
  game.Run(0.2);
  EXPECT_THAT(Shown(), Contains("Quit"));
  game.app.Tap("ReleaseError/Panel/Buttons/Contact");
  game.app.Tap("ReleaseError/Panel/Buttons/Quit");
  game.Run(0.1);
  EXPECT_TRUE(game.app.application.IsOver());
}

TEST(ErrorHandling, TheScreenTakesTapsWhileALoadGoesOnBeneath) {
  Game game({}, Game::Until::FirstScreen);
  game.app.errorsAreExpected = true;
  game.Get<INavigator>()->LoadMap(TransitionScreenType::IrisFade).Detach();
  game.Run(0.1);
  LogError("the curtain is stuck");
  game.RunUntil([&] { return game.app.Find("ReleaseError") != nullptr; });
  for (int i = 0; i < 300; i++) {
    game.app.Step();
    ASSERT_TRUE(game.Get<IEventSystemService>()->IsEnabled()) << "frame " << i;
  }
  game.app.Tap("ReleaseError/Panel/Buttons/Restart");
  game.AwaitStart();
}

TEST(ErrorHandling, TestersMayGoOnAfterAnErrorOrBeginAnew) {
  const TemporaryFolder content;
  std::filesystem::copy(ContentBesideProgram(), content.Path(), std::filesystem::copy_options::recursive);
  WriteFile(content / "texts/app_info.json", R"({"BuildEnvironment": 1, "Version": "1.0"})");
  Game game({.contentFolder = content.Path()});
  game.app.errorsAreExpected = true;
  BackKeyCounter map;
  game.Get<IBackButtonService>()->Register(map, BackButtonLayer::map);
  for (int errors = 1; errors <= 2; errors++) {
    LogError("the curtain is stuck");
    game.Run(0.2);
    EXPECT_THAT(game.app.ShownTexts(), Contains("Error: the curtain is stuck"));
    game.app.Tap("DebugError/Panel/Buttons/Continue");
    game.Run(0.2);
    EXPECT_EQ(game.app.Find("DebugError"), nullptr);
    game.app.device.phone.keys.Press(Key::Escape);
    game.app.Step();
    EXPECT_EQ(map.presses, errors);
  }

  game.Get<IGameStateService>()->ExecuteTransaction(
      [&] { game.Get<ResourcesStateService>()->Add(CurrencyType::Coins, 5); });
  LogError("the saved game is cursed");
  game.Run(0.2);
  ASSERT_THAT(game.app.device.preferences.Get("GameState"), HasSubstr(R"("Coins":5)"))
      << "their builds save on";
  game.app.Tap("DebugError/Panel/Buttons/DeleteGameState");
  game.Run(1);
  game.AwaitStart();
  EXPECT_EQ(game.Get<ResourcesStateService>()->GetAmount(CurrencyType::Coins), 0);
}

TEST(Restart, BeginsWithoutTheOldMusic) {
  Game game;
  game.Get<ISoundService>()->PlayMusic(MusicSoundKeys::ActionMusic);
  game.Run(0.1);
  game.Get<Container>()->Create<ReloadApplicationCommand>()->Execute();
  game.Run(1);
  game.Get<ISoundService>()->PlayMusic(MusicSoundKeys::ActionMusic);
  game.Run(0.1);
  EXPECT_EQ(Run::Current().Get<Sounds>().Voices().size(), 1u);
}

TEST(Restart, LeavesNothingBehind) {
  Game game({}, Game::Until::FirstScreen);
  const auto restart = [&] {
    game.Get<Container>()->Create<ReloadApplicationCommand>()->Execute();
    game.Run(2);
  };
  restart();
  EXPECT_FALSE(game.app.device.phone.screen.staysAwake) << "on the map";
  const Holdings before = game.app.Count();
  const std::size_t handlers = game.Get<LifeCycleService>()->HandlerCount();
  for (int i = 0; i < 9; i++) restart();
  EXPECT_EQ(game.app.Count().Text(), before.Text());
  EXPECT_EQ(game.Get<LifeCycleService>()->HandlerCount(), handlers);
}

}  // namespace Vexo::Pimlo
