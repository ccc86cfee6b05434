#include <gtest/gtest.h>

#include "platform/scene/scenes.h"

namespace Vexo {

static void ExpectNear(Vec3 a, Vec3 b) {
  EXPECT_NEAR(a.x, b.x, 1e-3) << a.y << " " << a.z;
  EXPECT_NEAR(a.y, b.y, 1e-3);
  EXPECT_NEAR(a.z, b.z, 1e-3);
}

class PlacementTest : public testing::Test {
 protected:
  Vexo::Run run;
  Object& outer = MakeObject("outer");
  Object& inner = MakeObject("inner", &outer);
};

TEST_F(PlacementTest, TurnsAroundZThenXThenY) {
  outer.SetLocalPosition({10, 0, 0});
  outer.SetLocalAngles({0, 90, 0});
  inner.SetLocalPosition({0, 0, 5});
  ExpectNear(inner.WorldPosition(), {15, 0, 0});  // it looks along +x
  EXPECT_NEAR(inner.WorldYaw(), 90, 1e-3);
  outer.SetLocalAngles({90, 0, 0});
  ExpectNear(inner.WorldPosition(), {10, -5, 0});  // downwards
  outer.SetLocalAngles({90, 90, 90});
  ExpectNear(outer.ToWorld({1, 0, 0}), {11, 0, 0});
  outer.SetLocalScale({-2, 1, 4});
  ExpectNear(outer.ToLocal(outer.ToWorld({1, 2, 3})), {1, 2, 3});
  inner.SetWorldPosition({7, 8, 9});
  ExpectNear(inner.WorldPosition(), {7, 8, 9});
}

TEST_F(PlacementTest, RectanglesHangOnTheirParents) {
  outer.SetRectangle({.pivot = {0, 0}, .sizeDelta = {1000, 2000}});
  inner.SetRectangle({.anchorMin = {0, 1},
                      .anchorMax = {1, 1},
                      .pivot = {0.5f, 1},
                      .sizeDelta = {-40, 200},
                      .anchoredPosition = {0, -10}});
  EXPECT_EQ(inner.Size(), Vec2(960, 200));
  EXPECT_EQ(inner.LocalPosition(), Vec3(500, 1990));
  const auto corners = inner.Corners();
  EXPECT_EQ(corners[0], Vec3(20, 1790));
  EXPECT_EQ(corners[2], Vec3(980, 1990));

  outer.SetSize({800, 1000});
  EXPECT_EQ(inner.WorldPosition(), Vec3(400, 990));
  inner.SetWorldPosition({300, 500, 0});
  EXPECT_EQ(inner.AnchoredPosition(), Vec2(-100, -500));
  inner.SetSize({100, 100});
  EXPECT_EQ(inner.GetRectangle().sizeDelta, Vec2(-700, 100));
}

TEST_F(PlacementTest, KeepsTheOrderOfSiblings) {
  Object& second = MakeObject("second", &outer);
  Object& third = MakeObject("third", &outer);
  third.SetFirstSibling();
  inner.SetLastSibling();
  EXPECT_EQ(outer.Children(), (std::vector<Object*>{&third, &second, &inner}));
  second.SetParent(&inner);
  EXPECT_EQ(second.Path(), "outer/inner/second");
  EXPECT_THROW(outer.SetParent(&second), Error);
  second.SetParent(nullptr);
  EXPECT_EQ(second.Parent(), nullptr);
}

}  // namespace Vexo
