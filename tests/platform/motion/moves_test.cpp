/*
 * Starts ready-made moves on an object, its Spot or a material, lets frames pass and reads back
 * where things stand. A move takes its target as a reference, pointer or handle, can be joined
 * into a Sequence and can be awaited. The tests care as much for the end of a move: it must not
 * outlive its object, and a swing must bring the object back to where it stood.
 */
#include "platform/motion/moves.h"

#include <gtest/gtest.h>

#include "platform/canvas/scroll_view.h"
#include "platform/draw/material.h"
#include "platform/headless/headless.h"
#include "platform/scene/template.h"

namespace Vexo {

// Something with a colour, as images and texts have.
class Spot : public Component {
 public:
  Colour GetColour() const { return colour; }
  void SetColour(Colour value) { colour = value; }
  void SetAlpha(float alpha) { colour.a = alpha; }

 private:
  Colour colour;
};

class MovesTest : public testing::Test {
 protected:
  void Pass(float seconds) {
    for (int i = 0; i < std::lround(seconds * 60); i++) run.Frame(1.0 / 60);
  }

  // Objects are made in the current run, so the run has to be declared first.
  Vexo::Run run;
  Object& object = MakeObject("Moved");
  Spot& spot = object.Add<Spot>();
};

TEST_F(MovesTest, ReachWhatTheyWereTold) {
  object.SetLocalPosition({1, 2, 3});
  object.SetLocalAngles({0, 0, 350});
  Sequence()
      .Join(MoveLocalXTo(object, 5, 0.5f))
      .Join(ScaleTo(&spot, 2, 0.5f))
      .Join(TurnTo(Handle<Object>(&object), 20, 0.5f).Ease(Ease::Linear))
      .Join(FadeTo(spot, 0, 0.5f))
      .Append(ColourTo(spot, {0, 0, 1, 1}, 0.5f));
  // The four joined moves share the first half second. The colour is appended and starts after
  // them, which is why alpha can first reach 0 and then 1.
  Pass(0.25f);
  // From 350 to 20 it is 30 degrees by way of 360; half of that gives 365, which is 5.
  EXPECT_NEAR(object.LocalAngles().z, 5, 0.01f);  // the shorter way
  Pass(0.25f);
  EXPECT_EQ(object.LocalPosition(), Vec3(5, 2, 3));
  EXPECT_EQ(object.LocalScale(), Vec3(2, 2, 2));
  EXPECT_NEAR(spot.GetColour().a, 0, 1e-3f);
  Pass(0.5f);
  EXPECT_EQ(spot.GetColour(), (Colour{0, 0, 1, 1}));
}

// The way in which screens are written. Compilers have had trouble with all that is made within such a line.
static Task<> Open(Handle<Object> panel, Handle<Spot> cover, std::string& said) {
  co_await Sequence()
      .Append(SlideTo(panel, {0, 40}, 0.35f).Ease(Ease::OutBack))
      .Join(ColourTo(cover, {0, 0, 0, 0.7f}, 0.2f))
      .AppendCall([&said] { said += "Good evening!"; })
      .On(panel.Get());
  co_await FadeTo(cover, 0, 0.2f);
  said += " Bye.";
}

TEST_F(MovesTest, CanBeAwaitedAsTheyAreDescribed) {
  std::string said;
  object.SetRectangle({.anchoredPosition = {0, 500}});
  Open(&object, &spot, said).Detach();
  // The sequence lasts 0.35 seconds, as long as its longest part. The fade that follows ends at
  // about 0.55, within the next 0.3.
  Pass(0.4f);
  EXPECT_EQ(object.AnchoredPosition(), (Vec2{0, 40}));
  EXPECT_EQ(said, "Good evening!");
  Pass(0.3f);
  EXPECT_EQ(spot.GetColour().a, 0);
  EXPECT_EQ(said, "Good evening! Bye.");
}

TEST_F(MovesTest, ReachMaterials) {
  const auto iris = std::make_shared<Material>();
  NumberTo(iris, "_Reveal", 1, 0.5f);
  Pass(0.5f);
  EXPECT_EQ(iris->Number("_Reveal"), 1);
}

TEST(ScrollMoves, MoveTheContentOfAList) {
  Headless app;
  // The rows are 300 high in a view of 100, so there are 200 to scroll over.
  const Json list = Json::Parse(R"({"rectangle": {"size": [100, 100]},
      "components": [{"is": "ScrollView", "content": "rows"}],
      "children": [{"id": "rows", "rectangle": {"size": [100, 300]}}]})");
  ScrollView& view = *Copy(Template(list, "list", app.content)).Get<ScrollView>();
  for (const float position : {1.0f, 0.25f}) {
    ScrollYTo(view, position, 0.5f);
    app.Run(0.5f);
    EXPECT_NEAR(view.NormalizedPosition().y, position, 1e-4f);
  }
}

TEST_F(MovesTest, TurnOnAndOn) {
  // With Loop::Add each pass goes on from the end of the last: four and a half passes of 10
  // degrees make 45, where starting over would give 5.
  TurnBy(object, 10, 1).Ease(Ease::Linear).Loops(endless, Loop::Add);
  Pass(4.5f);
  EXPECT_NEAR(object.LocalAngles().z, 45, 0.1f);
}

TEST_F(MovesTest, SwingAroundWhereTheObjectStands) {
  object.SetLocalScale(0.5f);
  PunchScale(object, 1, 0.2f, 0, 0);
  Pass(0.05f);
  // The punch is added to the scale of 0.5 and is past half its strength here.
  EXPECT_GT(object.LocalScale().x, 1);
  Pass(0.15f);
  EXPECT_EQ(object.LocalScale().x, 0.5f);
}

// Two hammers may fall soon after each other.
TEST_F(MovesTest, SwingsMayOverlap) {
  object.SetLocalPosition({3, 2, 0});
  ShakePosition(object, {0.2f, 0.2f, 0}, 0.6f);
  Pass(0.25f);
  // The object is off its place at this moment. Taken as the place to return to, it would leave
  // the object displaced for good.
  ShakePosition(object, {0.2f, 0.2f, 0}, 0.6f);
  Pass(0.25f);
  EXPECT_NE(object.LocalPosition(), Vec3(3, 2, 0));
  Pass(0.5f);
  EXPECT_LT((object.LocalPosition() - Vec3(3, 2, 0)).Length(), 1e-5f);
}

// What is called then may still use the component that moved.
TEST_F(MovesTest, EndBeforeTheMemoryOfTheirObjectGoes) {
  spot.SetAlpha(0.25f);
  float seen = 0;
  const Tween part = ScaleTo(spot, 2, 1).OnKill([&] { seen = spot.GetColour().a; });
  Sequence().Append(part);
  // The stage comes in every frame, so the flag sees to it that the object is destroyed just once.
  run.On(Stage::Late, [&, gone = false]() mutable {
    if (!std::exchange(gone, true)) Destroy(object);
  });
  run.Frame(1.0 / 60);
  // 0 would mean that the call never came; 0.25 was read from the Spot during the call.
  EXPECT_EQ(seen, 0.25f);
}

TEST_F(MovesTest, NothingMovesWithoutAnObject) {
  // An empty handle gives a tween that is already over.
  EXPECT_FALSE(MoveTo(Handle<Object>(), {}, 1).Active());
  const Tween tween = ScaleTo(object, 2, 1);
  Destroy(object);
  EXPECT_FALSE(tween.Active());
  // The tween must not write to the destroyed object in these frames.
  Pass(1);
}

}  // namespace Vexo
