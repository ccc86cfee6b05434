#include <gtest/gtest.h>

#include "engine/frame/view/roles.h"
#include "tests/engine/support/play.h"

namespace Vexo::Dedoduva {
namespace {

struct Wobble : IShockWaveView {
  void AddImpact(Vec2 by, float after, float lasting) override {
    push = by;
    timeOut = after;
    duration = lasting;
  }

  Vec2 push;
  float timeOut = 0, duration = 0;
};

TEST(ShockWave, PushesTokensThatRestAwayFromItAndLessAndLess) {
  LevelConfig level = QuietLevel();
  Put(level, {7, 7}, "B3");
  Play play(level);
  ASSERT_TRUE(play.Rest());
  Wobble near, far, chained;
  play.Token({3, 2})->AddShockWaveView(&near);
  play.Token({6, 3})->AddShockWaveView(&far);
  play.Token({3, 4})->AddShockWaveView(&chained);
  play.Token({3, 4})->SetIgnoreGravity(true);

  play.Square({3, 3})->AddShockWave(0.5f, 2.f, 1.f);
  play.Run(1);
  EXPECT_EQ(near.push, Vec2(0, -0.5f));
  EXPECT_FLOAT_EQ(near.timeOut, 0.05f);
  EXPECT_FLOAT_EQ(far.push.x, 0.5f / 7);
  EXPECT_FLOAT_EQ(far.timeOut, 0.15f);
  EXPECT_FLOAT_EQ(far.duration, 0.5f);
  EXPECT_EQ(chained.push, Vec2());
  EXPECT_FALSE(play.Square({3, 3})->HasShockWave());
}

}  // namespace
}  // namespace Vexo::Dedoduva
