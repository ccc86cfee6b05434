/*
 * Checks where things of the world end up on the screen, in which order they are drawn and which
 * of them a ray meets. The scenes are small enough to work out by hand, and Corners paints one and
 * hands back the positions in pixels. Tests that need more than positions read the batches in
 * list, which hold the last painting, so Corners has to be called first.
 */
#include <gmock/gmock.h>

#include "platform/headless/headless.h"
#include "platform/world/camera.h"
#include "platform/world/particles.h"
#include "platform/world/world_canvas.h"

namespace Vexo {
namespace {

// A board seen by a camera that shows 16 units from top to bottom: 120 pixels for each.
class WorldTest : public testing::Test {
 protected:
  WorldTest() {
    Object& object = MakeObject("Camera");
    // The middle of the screen, pixel (540, 960), looks at (3, 4), and things at z 0 lie at a
    // depth of 10.
    object.SetLocalPosition({3, 4, -10});
    camera = &object.Add<Camera>();
  }
  // One unit wide and high.
  SpriteRenderer& Put(Vec3 place, Border margin = {}) {
    // The texture is 128 pixels wide and high. The margins are cut off the rectangle but told to
    // the sprite, which needs them to keep its place.
    const Rect rect{margin.left, margin.top, 128 - margin.left - margin.right,
                    128 - margin.top - margin.bottom};
    Object& object = MakeObject("Square");
    object.SetLocalPosition(place);
    auto& renderer = object.Add<SpriteRenderer>();
    renderer.SetSprite(
        {std::make_shared<Sprite>(Sprite{.texture = texture, .rect = rect, .margin = margin}), ""});
    return renderer;
  }
  // The corners of what is drawn, in pixels, from back to front.
  std::vector<Vec2> Corners() {
    PaintScreen(list);
    std::vector<Vec2> corners;
    for (const DrawList::Batch& batch : list.Batches())
      for (const Vertex& vertex : batch.vertices) corners.push_back(vertex.position);
    return corners;
  }

  Headless app;
  Camera* camera = nullptr;
  DrawList list;
  const std::shared_ptr<Texture> texture = std::make_shared<Texture>(Bitmap(128, 128));
};

TEST_F(WorldTest, TheCameraLeadsFromTheWorldToTheScreenAndBack) {
  EXPECT_EQ(camera->WorldToScreen({3, 4}), (Vec3{540, 960, 10}));
  // One unit right and up is 120 pixels each, counted from the lower left; the third number is the
  // depth.
  EXPECT_EQ(camera->WorldToScreen({4, 5}), (Vec3{660, 1080, 10}));
  EXPECT_EQ(camera->ScreenToWorld({660, 1080, 10}), (Vec3{4, 5}));
}

TEST_F(WorldTest, ASpriteTurnedAboutItsHeightLooksNarrower) {
  SpriteRenderer& piece = Put({3, 4});
  EXPECT_EQ(Corners()[0], (Vec2{480, 900}));
  piece.Owner().SetLocalAngles({0, 60, 0});
  // Half the width is 60 pixels, and the cosine of 60 degrees halves it: 540 - 30 = 510. The
  // height stays.
  EXPECT_NEAR(Corners()[0].x, 510, 0.01);
  EXPECT_NEAR(Corners()[0].y, 900, 0.01);
}

TEST_F(WorldTest, ASpriteWithoutItsMarginsStaysWhereItWas) {
  Put({3, 4}, {.left = 32, .top = 64});
  // Half of 16 units at a depth of 10 gives twice the arc tangent of 0.8, which is 77.3196
  // degrees. A field of view of 0 means no perspective.
  for (float fieldOfView : {0.f, 77.3196f}) {  // both show 16 units at a depth of 10
    camera->SetFieldOfView(fieldOfView);
    ASSERT_EQ(Corners().size(), 4u);
    for (const Vertex& vertex : list.Batches()[0].vertices) {
      // The place on the whole texture runs from 0 to 1, so the uncut square would reach from 480
      // to 600. With 32 of 128 pixels cut off on the left it starts at 0.25, and with 64 off the
      // top at 0.5.
      EXPECT_NEAR(vertex.position.x, 480 + 120 * vertex.place.x, 0.01);
      EXPECT_NEAR(vertex.position.y, 1020 - 120 * vertex.place.y, 0.01);
      EXPECT_GE(vertex.place.x, 0.25f);
      EXPECT_GE(vertex.place.y, 0.5f);
    }
  }
}

TEST_F(WorldTest, InPerspectiveEveryPointOfTheGroundIsDrawnWhereTheCameraSeesIt) {
  camera->SetFieldOfView(40);
  camera->Owner().SetLocalAngles({15, 20, 0});
  Object& ground = Put({6, 1, 2}).Owner();
  ground.SetLocalAngles({90, 0, 0});
  ground.SetLocalScale(6);
  ASSERT_FALSE(Corners().empty());
  const DrawList::Batch& batch = list.Batches()[0];
  for (std::size_t i = 0; i < batch.indices.size(); i += 3) {
    const Vertex &a = batch.vertices[batch.indices[i]], &b = batch.vertices[batch.indices[i + 2]];
    // The middle of an edge is compared, not its ends: corners can be right while the picture
    // between them is bent. An error below one pixel needs triangles that are small enough.
    const Vec2 onTexture = (a.place + b.place) / 2;
    // Turns a place on the texture, counted from its upper left, into one on the unit square about
    // the origin: (0, 0) becomes (-0.5, 0.5).
    const Vec3 seen = camera->WorldToScreen(ground.ToWorld({onTexture.x - 0.5f, 0.5f - onTexture.y}));
    ASSERT_LT((seen.XY() - (a.position + b.position) / 2).Length(), 1);
  }

  ground.SetLocalScale(100);  // it now reaches behind the camera, which must not fold it into the sky
  ASSERT_FALSE(Corners().empty());
  // A point very far away at the camera's own height lies on the horizon. Ground below the camera
  // can only be seen beneath it.
  const float horizon = camera->WorldToScreen({0, 4, 1e5f}).y;
  for (int index : list.Batches()[0].indices)
    ASSERT_LT(list.Batches()[0].vertices[index].position.y, horizon);
}

TEST_F(WorldTest, ARayPicksTheNearestOutlineThatItPassesThrough) {
  camera->SetFieldOfView(40);
  camera->Owner().SetLocalAngles({5, -10, 0});
  const Template triangle(
      Json::Parse(R"({"components": [{"is": "PickArea", "outline": [[-1, 0], [1, 0], [0, 2]]}]})"),
      "Triangle", app.content);
  Object &far = Copy(triangle), &near = Copy(triangle), &behind = Copy(triangle);
  far.SetLocalPosition({2, 0, 5});
  far.SetLocalScale(5);
  near.SetLocalPosition({2, 3, 0});
  // Large, but at z -20 and so behind the camera, which stands at z -10. A ray must not pick it.
  behind.SetLocalPosition({3, -50, -20});
  behind.SetLocalScale(100);
  const auto pickAt = [&](Vec3 point) {
    return Run::Current().Get<World>().Pick(camera->ScreenToRay(camera->WorldToScreen(point).XY()));
  };
  EXPECT_EQ(pickAt({2, 4, 0}), &near);
  // Inside the box around the near triangle but outside its outline: 1.5 of 2 units up, it reaches
  // only from 1.75 to 2.25. The ray goes on to the far one.
  EXPECT_EQ(pickAt({2.8f, 4.5f, 0}), &far);
  // At a height of 9 the far triangle reaches only from 1.5 to 2.5, so nothing is hit.
  EXPECT_EQ(pickAt({7, 9, 5}), nullptr);
  near.SetActive(false);
  EXPECT_EQ(pickAt({2, 4, 0}), &far);
}

TEST_F(WorldTest, LayerThenOrderThenAgeDecideWhatLiesInFront) {
  SpriteRenderer& first = Put({1, 0});
  SpriteRenderer& second = Put({2, 0});
  Put({3, 0});
  const auto inOrder = [&] {
    std::vector<int> places;
    const std::vector<Vec2> corners = Corners();
    // Each square has four corners, and the first tells where it was put: at x 3 it lies at 480,
    // so (480 - 180) / 120 is 2.5, which lround takes to 3.
    for (std::size_t i = 0; i < corners.size(); i += 4)
      places.push_back(static_cast<int>(std::lround((corners[i].x - 180) / 120)));
    return places;
  };
  EXPECT_THAT(inOrder(), testing::ElementsAre(1, 2, 3));
  second.SetOrder(5);
  EXPECT_THAT(inOrder(), testing::ElementsAre(1, 3, 2));
  RegisterSortingLayer("Front");
  // A misspelt layer throws instead of drawing the sprite in some other place.
  EXPECT_THROW(first.SetLayer("Frnot"), NotFound);
  first.SetLayer("Front");
  // The layer registered later lies in front and outweighs the order 5 of the second square.
  EXPECT_THAT(inOrder(), testing::ElementsAre(3, 2, 1));
}

TEST_F(WorldTest, AWorldCanvasDrawsItsChildrenOnceAtItsOwnOrder) {
  Object& canvas = MakeObject("Canvas");
  canvas.SetLocalPosition({5, 4, 0});
  canvas.SetLocalScale(1.f / 128);
  canvas.Add<WorldCanvas>().SetOrder(-1);
  Put({3, 4});
  SpriteRenderer& child = Put({128, 0});
  child.SetOrder(7);
  // Switched off during the move, so that it wakes with the canvas already above it and has to be
  // taken over then.
  child.Owner().SetActive(false);
  child.Owner().SetParent(&canvas);
  child.Owner().SetActive(true);
  const std::vector<Vec2> corners = Corners();
  // Two squares of four corners: the child is drawn by the canvas and not a second time by itself.
  ASSERT_EQ(corners.size(), 8u);
  // 128 steps of 1/128 put the child at x 6, three units or 360 pixels right of the other. It
  // comes first, because the canvas's order of -1 counts and not its own 7.
  EXPECT_LT((corners[0] - corners[4] - Vec2(360, 0)).Length(), 0.01f);
  EXPECT_LT((corners[2] - corners[6] - Vec2(360, 0)).Length(), 0.01f);
}

TEST_F(WorldTest, ParticlesFlyOnWhereTheyWereSetFree) {
  const Template splinters(Json::Parse(R"({"name": "Splinters", "position": [3, 4], "components": [
    {"is": "ParticleEffect", "waits": true, "sprites": ["particles/box_1"], "speed": [2, 2], "direction": [0, 0],
     "life": [0.5, 0.5]}]})"),
                           "Splinters", app.content);
  auto& effect = *Copy(splinters).Get<ParticleEffect>();
  app.Step();
  EXPECT_TRUE(Corners().empty());
  effect.Emit(3);
  // Particles already in flight must not follow the effect to its new place.
  effect.Owner().SetLocalPosition({0, 0});  // for the next burst
  const Vec2 start = Corners()[0];
  app.Run(0.25);
  ASSERT_EQ(Corners().size(), 12u);
  // At a speed of 2 units, a quarter of a second takes them half a unit, or 60 pixels.
  EXPECT_NEAR(Corners()[0].x - start.x, 0.25f * 2 * 120, 1);
  EXPECT_EQ(Corners()[0].y, start.y);
  // 0.55 seconds in all, past their life of 0.5.
  app.Run(0.3);
  EXPECT_TRUE(Corners().empty());
  EXPECT_FALSE(effect.IsPlaying());
}

}  // namespace
}  // namespace Vexo
