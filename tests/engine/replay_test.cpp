#include <gtest/gtest.h>

#include <filesystem>

#include "platform/device/files.h"
#include "platform/record/record.h"
#include "tests/engine/support/digest.h"
#include "tests/engine/support/play.h"

namespace Vexo::Dedoduva {
namespace {

constexpr int ticks = 3000;

// What a child does that was given the phone.
DedoduvaInputEvent AnyInput(SeededRandom& random) {
  const Cell cell{random.Next(-1, 9), random.Next(-1, 9)};
  const int what = random.Next(100);
  if (what < 60)
    return {.inputType = InputEventType::Swap,
            .position = cell,
            .direction = static_cast<Direction>(1 + 2 * random.Next(4))};
  if (what < 90) return {.inputType = InputEventType::Selection, .position = cell};
  if (what < 97) return {.inputType = InputEventType::SelectPowerUp, .value = random.Next(-1, 3)};
  if (what < 99) return {.inputType = InputEventType::AddTurns, .value = 5, .turnsBonuses = {{3, 1}}};
  return {.inputType = InputEventType::Skip};
}

class Replay : public testing::TestWithParam<std::string> {};

// From the recording alone, whatever is shown in between.
TEST_P(Replay, GoesTheSameWay) {
  const std::string path = "content/levels/" + GetParam() + ".json";
  const auto level = Platform::ReadJson<LevelConfig>(Platform::ReadFile(path).value(), path);
  SeededRandom random(7);
  Play play(PlaySetup{.level = level, .seed = 42});
  std::vector<std::uint64_t> digests;
  while (play.Tick() < ticks && !play.context.AreGoalsFulfilled()) {
    if (random.Next(8) == 0)
      play.Do(AnyInput(random));
    else
      play.Run(1);
    digests.push_back(Digest(play.context));
  }

  const std::string text = Platform::WriteJson(play.recording);
  const std::vector<RecordedInput> inputs = ReadRecording(text, "recording").events;
  for (int ticksPerFrame : {1, 2, 50}) {
    Play replay(PlaySetup{.level = level, .seed = 42, .replay = inputs});
    std::size_t next = 0;
    replay.engine.afterTick = [&] {
      if (next < digests.size() && digests[next] != Digest(replay.context)) {
        ADD_FAILURE() << ticksPerFrame << " ticks a frame part at tick " << replay.Tick();
        next = digests.size();
      }
      next++;
    };
    while (next < digests.size()) replay.engine.RunFrame(ticksPerFrame);
  }
}

std::vector<std::string> AllLevels() {
  std::vector<std::string> levels;
  for (const auto& file : std::filesystem::directory_iterator("content/levels"))
    if (file.path().extension() == ".json") levels.push_back(file.path().stem());
  std::sort(levels.begin(), levels.end());
  return levels;
}
INSTANTIATE_TEST_SUITE_P(Levels, Replay, testing::ValuesIn(AllLevels()),
                         [](const auto& level) { return level.param; });

}  // namespace
}  // namespace Vexo::Dedoduva
