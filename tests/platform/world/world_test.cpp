#include <gmock/gmock.h>

#include "platform/headless/headless.h"
#include "platform/world/camera.h"
#include "platform/world/particles.h"
#include "platform/world/renderer.h"

namespace Vexo::Platform {
namespace {

// A board seen by a camera that shows 16 units from top to bottom: 120 pixels for each.
class WorldTest : public testing::Test {
 protected:
  WorldTest() {
    Object& object = MakeObject("Camera");
    object.SetLocalPosition({3, 4, -10});
    camera = &object.Add<Camera>();
  }
  SpriteRenderer& Put(const char* sprite, Vec2 place) {
    Object& object = MakeObject(sprite);
    object.SetLocalPosition(place);
    auto& renderer = object.Add<SpriteRenderer>();
    renderer.SetSprite(app.content.Get<Sprite>(sprite));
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
};

TEST_F(WorldTest, TheCameraLeadsFromTheWorldToTheScreenAndBack) {
  EXPECT_EQ(camera->WorldToScreen({3, 4}), (Vec3{540, 960, 10}));
  EXPECT_EQ(camera->WorldToScreen({4, 5}), (Vec3{660, 1080, 10}));
  EXPECT_EQ(camera->ScreenToWorld({660, 1080, 10}), (Vec3{4, 5}));
}

TEST_F(WorldTest, ASpriteTurnedAboutItsHeightLooksNarrower) {
  SpriteRenderer& piece = Put("tokens/mental", {3, 4});
  EXPECT_EQ(Corners()[0], (Vec2{480, 900}));
  piece.Owner().SetLocalAngles({0, 60, 0});
  EXPECT_NEAR(Corners()[0].x, 510, 0.01);
  EXPECT_NEAR(Corners()[0].y, 900, 0.01);
}

TEST_F(WorldTest, LayerThenOrderThenAgeDecideWhatLiesInFront) {
  SpriteRenderer& first = Put("tokens/mental", {1, 0});
  SpriteRenderer& second = Put("tokens/mental", {2, 0});
  Put("tokens/mental", {3, 0});
  const auto inOrder = [&] {
    std::vector<int> places;
    const std::vector<Vec2> corners = Corners();
    for (std::size_t i = 0; i < corners.size(); i += 4)
      places.push_back(static_cast<int>(std::lround((corners[i].x - 180) / 120)));
    return places;
  };
  EXPECT_THAT(inOrder(), testing::ElementsAre(1, 2, 3));
  second.SetOrder(5);
  EXPECT_THAT(inOrder(), testing::ElementsAre(1, 3, 2));
  first.SetLayer(SortingLayer::Dedoduva_Tokens);
  EXPECT_THAT(inOrder(), testing::ElementsAre(3, 2, 1));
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
  effect.Owner().SetLocalPosition({0, 0});  // for the next burst
  const Vec2 start = Corners()[0];
  app.Run(0.25);
  ASSERT_EQ(Corners().size(), 12u);
  EXPECT_NEAR(Corners()[0].x - start.x, 0.25f * 2 * 120, 1);
  EXPECT_EQ(Corners()[0].y, start.y);
  app.Run(0.3);
  EXPECT_TRUE(Corners().empty());
  EXPECT_FALSE(effect.IsPlaying());
}

}  // namespace
}  // namespace Vexo::Platform
