/*
 * Plays a level, asks for help in the middle of it, and checks that support receives a recording
 * of the attempt, which is no longer sent once the level has been left.
 */
#include <gtest/gtest.h>

#include "app/support/customer_support_service.h"
#include "engine/frame/input/recording.h"
#include "puzzle/flow/level_commands.h"
#include "tests/support/levels.h"

namespace Vexo::Pimlo {
namespace {

TEST(Support, GetsThePresentAttemptUntilTheLevelIsLeft) {
  Game game;
  LevelDriver driver(game);
  driver.Play(OneMoveLevel(30));
  driver.MakeTheMove();
  game.Run(2);
  game.player.Tap("MenuButton");
  game.player.Tap("HelpButton");
  game.RunUntil([&] { return !game.app.pages.empty(); });

  Json sent = game.app.services.supportDesk.LastSent();
  // The field is a list, and its second item holds the recording as text.
  const std::string text = *sent["Options"]["customIssueFields"]["replay"].AsList()->at(1).AsText();
  const Dedoduva::DedoduvaRecording recording = Dedoduva::ReadRecording(text, "the replay");
  // The recording's error field carries this mark although nothing has failed.
  EXPECT_EQ(recording.error, "Support Interaction");
  // The same seed ties the recording to the attempt that is being played.
  EXPECT_EQ(recording.seed, driver.session->seed);
  EXPECT_FALSE(recording.events.empty());

  // The command is not awaited. The run after it gives it time to finish before support is asked
  // again.
  game.Get<Container>()->Create<LeaveDedoduvaCommand>()->Init(DedoduvaLeaveType::Quit).Execute().Detach();
  game.Run(2);
  game.Get<ICustomerSupportService>()->ShowFAQs();
  sent = game.app.services.supportDesk.LastSent();
  EXPECT_FALSE(sent["Options"].Find("customIssueFields"));
}

}  // namespace
}  // namespace Vexo::Pimlo
