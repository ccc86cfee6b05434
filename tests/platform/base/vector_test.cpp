#include "platform/base/vector.h"

#include <gtest/gtest.h>

#include "platform/base/curve.h"

namespace Vexo {

TEST(Vector, DeltaAngleTakesTheShorterWay) {
  EXPECT_FLOAT_EQ(DeltaAngle(350, 10), 20);
  EXPECT_FLOAT_EQ(DeltaAngle(10, 350), -20);
  EXPECT_FLOAT_EQ(DeltaAngle(0, 180), 180);
  EXPECT_FLOAT_EQ(DeltaAngle(0, -540), 180);
}

TEST(Vector, SmoothDampArrivesWithoutOvershoot) {
  for (float step : {1 / 60.0f, 1 / 7.0f}) {
    float now = 0, speed = 0;
    for (float time = 0; time < 2; time += step) {
      const float next = SmoothDamp(now, 10, speed, 0.1f, 1e9f, step);
      EXPECT_GE(next, now);
      EXPECT_LE(next, 10);
      now = next;
    }
    EXPECT_NEAR(now, 10, 0.001f);
  }
}

TEST(Curve, HoldsItsEndsAndNeverLeavesTheRangeOfItsKeys) {
  const Curve curve({{1, 5}, {0, 0}, {2, 5}, {3, 0, false}, {4, 4}});
  EXPECT_EQ(curve.At(-1), 0);
  EXPECT_EQ(curve.At(9), 4);
  EXPECT_FLOAT_EQ(curve.At(3.5f), 2);
  for (float time = 0; time < 3; time += 0.05f) {
    EXPECT_LE(curve.At(time), 5);
    EXPECT_GE(curve.At(time), 0);
  }
  const Curve jump({{0, 0}, {1, 1}, {1, 5}, {2, 6}});
  EXPECT_NEAR(jump.At(0.9f), 1, 0.2f);
  EXPECT_NEAR(jump.At(1.1f), 5, 0.2f);
}

TEST(Ease, AllBeginAt0AndEndAt1) {
  for (const EnumMember& member : TableOf<Ease>().Members()) {
    const Ease ease = static_cast<Ease>(member.value);
    EXPECT_NEAR(Apply(ease, 0), 0, 0.001f) << member.name;
    EXPECT_EQ(Apply(ease, 1), 1) << member.name;
    EXPECT_NEAR(Apply(ease, 0.5f), Apply(ease, 0.5001f), 0.02f) << member.name;
  }
  EXPECT_GT(Apply(Ease::OutBack, 0.8f), 1);
  EXPECT_FLOAT_EQ(Apply(Ease::OutQuad, 0.5f), 0.75f);
}

}  // namespace Vexo
