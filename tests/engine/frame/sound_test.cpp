/*
 * Runs a quiet level one frame at a time and compares the sounds asked for with the "Play" calls
 * that come out. Requests are put into the context directly, so no match has to be made.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/frame/attempt.h"
#include "engine/frame/sound_keys.h"
#include "tests/engine/support/play.h"

namespace Vexo::Dedoduva {
namespace {

using testing::ElementsAre;

class Sound : public testing::Test {
 protected:
  void SetUp() override {
    LevelConfig level = QuietLevel();
    Put(level, {7, 7}, "B3");
    play = std::make_unique<Play>(level);
    // The board comes to rest first, so that sounds from the start are not heard in a test.
    ASSERT_TRUE(play->Rest());
    play->calls.clear();
  }
  void Ask(std::string_view key) { AddSound(play->context, key); }
  // What is heard in one frame.
  std::vector<std::string> Frame() {
    play->calls.clear();
    play->Run(1);
    std::erase_if(play->calls, [](const std::string& call) { return !call.starts_with("Play "); });
    return play->calls;
  }

  std::unique_ptr<Play> play;
};

TEST_F(Sound, PlaysEachKeyOnceAFrame) {
  Ask(DedoduvaSoundKeys::land);
  Ask(DedoduvaSoundKeys::match);
  Ask(DedoduvaSoundKeys::land);
  // The second request for Land is dropped, and the next frame is silent because requests do not
  // outlast their frame.
  EXPECT_THAT(Frame(), ElementsAre("Play Land", "Play Match"));
  EXPECT_THAT(Frame(), ElementsAre());
}

TEST_F(Sound, RisesWithEachCascadeUntilTheBoardRests) {
  // A running timer keeps the board from resting, or the cascade would start over between frames.
  // The sixth request stays at step 5, the highest.
  DedoduvaEntity* busy = play->context.CreateEntity();
  busy->AddMainTimer(10.0f);
  for (const char* expected : {"Play MatchCascade 1", "Play MatchCascade 2", "Play MatchCascade 3",
                               "Play MatchCascade 4", "Play MatchCascade 5", "Play MatchCascade 5"}) {
    Ask(DedoduvaSoundKeys::matchCascade);
    EXPECT_THAT(Frame(), ElementsAre(expected));
  }
  busy->Destroy();
  ASSERT_TRUE(play->Rest());
  Ask(DedoduvaSoundKeys::matchCascade);
  EXPECT_THAT(Frame(), ElementsAre("Play MatchCascade 1"));
}

}  // namespace
}  // namespace Vexo::Dedoduva
