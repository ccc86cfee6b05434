/*
 * Writes recordings as JSON, reads them back and checks that broken ones are refused with a
 * reason. The other half tests the sources that feed an engine with inputs: one plays recorded
 * events at their ticks and can pause or ask for a snapshot, the other taps cells drawn from a
 * seed. Both are asked once per tick through ReadCurrentEvent and answer noInput when there is
 * nothing to do, so the ticks have to be passed in rising order.
 */
#include "engine/frame/input/recording.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/frame/engine.h"
#include "platform/base/error.h"
#include "platform/device/files.h"
#include "platform/device/temporary_folder.h"
#include "platform/headless/headless.h"
#include "platform/record/record.h"

namespace Vexo::Dedoduva {
namespace {

// The common example: three events at rising ticks, with the indices 0 to 2. Tests that append an
// event rely on it having index 3 and coming after tick 30.
DedoduvaRecording SomeRecording() {
  DedoduvaRecording recording;
  recording.seed = 7;
  recording.turns = 12;
  recording.level = std::make_shared<LevelConfig>(LevelConfig());
  recording.level->weights.resize(1);
  recording.level->weights[0].pool = {{.amount = 1}};
  recording.activeBoosters = {std::make_shared<SmartBoosterConfig>()};
  recording.events = {{5, {.inputType = InputEventType::Swap, .position = {2, 5}, .direction = Direction::E}},
                      {9, {.inputType = InputEventType::Selection, .position = {INT32_MIN, INT32_MIN}}},
                      {30, {.inputType = InputEventType::AddTurns, .value = 5, .turnsBonuses = {{3, 1}}}}};
  return recording;
}

TEST(Recording, ReadsBackWhatItWrote) {
  const DedoduvaRecording recording = SomeRecording();
  const std::string text = WriteJson(recording);
  EXPECT_THAT(text, testing::HasSubstr(R"({"t":5,"e":{"i":"Swap","p":{"x":2,"y":5},"d":"E"}})"));
  const DedoduvaRecording read = ReadRecording(text, "test");
  EXPECT_EQ(read.turns, 12);
  ASSERT_EQ(read.events.size(), 3u);
  for (std::size_t i = 0; i < 3; ++i) {
    EXPECT_EQ(read.events[i].tick, recording.events[i].tick);
    EXPECT_EQ(read.events[i].event, recording.events[i].event);
  }
  EXPECT_EQ(read.activeBoosters.at(0)->Type(), BoosterType::Smart);
  // Writing again and comparing the text also covers the members that aren't checked one by one
  // above, such as the level.
  EXPECT_EQ(WriteJson(read), text);
}

TEST(Recording, KeepsWhatIsZero) {
  DedoduvaRecording recording = SomeRecording();
  recording.seed = 0;
  const auto smart = std::make_shared<SmartBoosterConfig>();
  // Zero has to be written out: a member that is left out would read back as its default, which
  // need not be zero.
  smart->singleAmount = 0;
  recording.activeBoosters = {smart};
  const DedoduvaRecording read = ReadRecording(WriteJson(recording), "test");
  EXPECT_EQ(read.seed, 0);
  EXPECT_EQ(dynamic_cast<SmartBoosterConfig&>(*read.activeBoosters.at(0)).singleAmount, 0);
}

TEST(Recording, IsRefusedWithTheReason) {
  // Each case is appended as event 3. A tick equal to the last one is refused too, so ticks must
  // strictly rise; the cases at tick 40 pass that check and fail for their own reason.
  const struct {
    RecordedInput last;
    const char* reason;
  } cases[] = {
      {{30, {}}, "event 3 has the tick 30 after 30"},
      {{-1, {}}, "event 3 has the tick -1"},
      {{40, noInput}, "event 3 is of no known kind"},
      {{40, {.inputType = InputEventType::SelectPowerUp, .value = 7}}, "the unknown power-up 7"},
      {{40, {.inputType = InputEventType::Swap, .direction = static_cast<Direction>(99)}}, "direction 99"},
      {{40, {.inputType = InputEventType::AddTurns, .value = INT32_MAX}}, "adds 2147483647 turns"},
      {{40, {.inputType = InputEventType::AddTurns, .turnsBonuses = {{50}}}}, "the unknown blaster 50"}};
  for (const auto& [last, reason] : cases) {
    DedoduvaRecording recording = SomeRecording();
    recording.events.push_back(last);
    try {
      ReadRecording(WriteJson(recording), "broken.json");
      ADD_FAILURE() << "accepted: " << reason;
    } catch (const Error& error) {
      // The message must name the document as well as the fault.
      EXPECT_THAT(error.what(),
                  testing::AllOf(testing::HasSubstr("broken.json"), testing::HasSubstr(reason)));
    }
  }
  EXPECT_THROW(ReadRecording("{}", "empty.json"), Error);
}

TEST(Recording, IsRefusedForBoostersThatNobodyHas) {
  for (const char* booster :
       {R"({"Type":"Foo"})", R"({"BlasterTypes":["Bomb","None"]})",
        R"({"Type":"Smart","SingleAmount":2000000000})", R"({"Type":"Turns","Amount":2147483647})"}) {
    std::string text = WriteJson(SomeRecording());
    const std::string_view known = R"("ActiveBoosters":[)";
    // Puts the bad booster first in the list. The comma is right because the example already holds
    // one booster, so the JSON stays well formed and the booster itself is what gets refused.
    text.insert(text.find(known) + known.size(), std::string(booster) + ",");
    EXPECT_THROW(ReadRecording(text, "booster.json"), Error) << booster;
  }
}

TEST(Recording, IsSaved) {
  const TemporaryFolder folder;
  const Files files(folder / "data", folder / "packed");
  SaveRecording(files, SomeRecording());
  EXPECT_EQ(ReadRecording(files.Read("recordings.json").value(), "saved").seed, 7);
}

TEST(Snapshot, IsALevel) {
  const TemporaryFolder folder;
  const Files files(folder / "data", folder / "packed");
  const std::string path = "content/levels/l_0021.json";
  const auto level = std::make_shared<LevelConfig>(ReadJson<LevelConfig>(ReadFile(path).value(), path));
  DebuggingInputProvider inputs({{5, {.inputType = InputEventType::SnapShot}}});
  Engine engine({.level = level, .turns = 10, .inputProvider = &inputs, .files = &files});
  // Building the engine was tick 1, so four more reach tick 5, where the snapshot is due.
  engine.RunFrame(4);
  const auto board = ReadJson<LevelConfig>(files.Read("snapShot.json").value());
  EXPECT_EQ(board.squares, level->squares);
  EXPECT_EQ(board.tokenParams, level->tokenParams);
}

TEST(DebuggingInputProvider, PlaysEachInputAtItsTick) {
  DebuggingInputProvider provider(SomeRecording().events);
  for (int tick = 1; tick < 40; ++tick) {
    const bool expected = tick == 5 || tick == 9 || tick == 30;
    EXPECT_EQ(provider.ReadCurrentEvent(tick) != noInput, expected) << tick;
  }
  EXPECT_TRUE(provider.IsOver());
}

TEST(DebuggingInputProvider, BreaksAtAPauseAndTakesASnapshotAtTheEnd) {
  const DedoduvaInputEvent pause{.inputType = InputEventType::Pause};
  DebuggingInputProvider provider({{1, pause}, {2, pause}});
  int breaks = 0;
  provider.onBreak = [&] { breaks++; };
  // These options are static and so shared by the whole process, not held by the provider.
  DedoduvaDebuggingOptions::exportClicked = true;
  EXPECT_EQ(provider.ReadCurrentEvent(1), pause);
  DedoduvaDebuggingOptions::pauseMode = true;
  // In pause mode the second pause is passed over without another break, which is why breaks is
  // still 1 below.
  EXPECT_EQ(provider.ReadCurrentEvent(2), noInput);
  DedoduvaDebuggingOptions::pauseMode = false;
  EXPECT_EQ(breaks, 1);
  EXPECT_EQ(provider.ReadCurrentEvent(3).inputType, InputEventType::SnapShot);
  // The snapshot is asked for once, after the events have run out.
  EXPECT_EQ(provider.ReadCurrentEvent(4), noInput);
}

// A seed always gives the same taps: each input draws its kind, and each second one also a cell.
TEST(MonkeyBot, TapsEachCellTwice) {
  constexpr int seed = 5;
  MonkeyBot bot(8, 6, seed);
  // Draws in step with the bot from the same seed, so each draw here has to match one of the bot's
  // in order and range.
  SeededRandom random(seed);
  // Lives outside the loop because the second tap repeats the cell: the one drawn at tick 8 is
  // tapped at ticks 8 and 12.
  Cell cell;
  for (int tick = 0; tick < 80; ++tick) {
    if (tick % 4 != 0) {
      EXPECT_EQ(bot.ReadCurrentEvent(tick), noInput);
      continue;
    }
    // The result isn't needed, but leaving out the draw would shift the cells that follow.
    random.Next(1);
    if (tick % 8 == 0) {
      cell.x = random.Next(8);
      cell.y = random.Next(6);
    }
    EXPECT_EQ(bot.ReadCurrentEvent(tick),
              (DedoduvaInputEvent{.inputType = InputEventType::Selection, .position = cell}));
  }
}

}  // namespace
}  // namespace Vexo::Dedoduva
