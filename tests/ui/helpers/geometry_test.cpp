/*
 * Checks the rounding and rectangle helpers on small numbers, and takes a point of the floor to
 * its pixel and back again.
 */
#include "ui/helpers/geometry.h"

#include <gtest/gtest.h>

#include "platform/headless/headless.h"
#include "platform/world/camera.h"

namespace Vexo::Pimlo {

TEST(Geometry, RoundsClampsAndExpands) {
  // Halves go to the even neighbour: 2.5 gives 2 and -3.5 gives -4.
  EXPECT_EQ(Round(Vec2{2.5f, -3.5f}), (Vec2{2, -4}));
  // The edges are cut, not moved: of -5..5 and 2..22 there remain 0..5 and 2..8.
  EXPECT_EQ(Clamp(Rect{-5, 2, 10, 20}, {0, 0, 8, 8}), (Rect{0, 2, 5, 6}));
  EXPECT_EQ(Expand({0, 0, 2, 2}, {-1, 5}), (Rect{-1, 0, 3, 5}));
}

TEST(Geometry, FindsThePointOfTheFloorThatAPixelShows) {
  Headless app;
  auto& camera = MakeObject("Camera").Add<Camera>();
  camera.SetFieldOfView(60);
  camera.Owner().SetLocalPosition({0, 5, -10});
  const Vec3 spot{1, 0, 4};
  const auto found = ScreenToWorldPoint(camera, camera.WorldToScreen(spot).XY(), {}, {0, 1, 0});
  ASSERT_TRUE(found);
  EXPECT_LT((*found - spot).Length(), 0.001f);
}

}  // namespace Vexo::Pimlo
