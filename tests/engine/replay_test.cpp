#include <gtest/gtest.h>

#include "engine/frame/directions.h"
#include "platform/device/files.h"
#include "platform/record/record.h"
#include "tests/engine/support/digest.h"
#include "tests/engine/support/play.h"

namespace Vexo::Dedoduva {
namespace {

// A phone may show 30 frames a second, and a skipped phase runs 50 ticks in each.
TEST(Replay, GoesTheSameWayAtEveryFrameRate) {
  for (const char* id : {"l_0003", "l_0019", "l_0021"}) {
    const std::string path = std::string("content/levels/") + id + ".json";
    PlaySetup setup{.level = ReadJson<LevelConfig>(ReadFile(path).value(), path)};
    Play play(setup);
    SeededRandom random(7);
    std::vector<std::uint64_t> digests;
    play.engine.afterTick = [&] { digests.push_back(Digest(play.context)); };
    while (play.Tick() < 3000 && !play.context.AreGoalsFulfilled()) {
      const Cell cell{random.Next(8), random.Next(8)};
      play.Swipe(cell, cardinals[random.Next(4)]);
      play.Run(random.Next(10));
    }

    setup.replay = play.recording.events;
    for (int ticksPerFrame : {2, 50}) {
      Play replay(setup);
      std::size_t same = 0;
      replay.engine.afterTick = [&] {
        if (same < digests.size() && digests[same] == Digest(replay.context)) same++;
      };
      for (std::size_t tick = 0; tick < digests.size(); tick += ticksPerFrame)
        replay.engine.RunFrame(ticksPerFrame);
      EXPECT_EQ(same, digests.size()) << id << " with " << ticksPerFrame << " ticks a frame";
    }
  }
}

}  // namespace
}  // namespace Vexo::Dedoduva
