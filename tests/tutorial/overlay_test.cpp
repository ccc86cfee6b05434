/*
 * Tests the overlay apart from any real tutorial: where the arrow's tip lands, which touches the
 * mask catches, and in what order steps are built. The scene tests configure the overlay directly
 * and then measure points on the screen, while the last test drives a small tutorial of its own
 * through jumps and clicks.
 */
#include "platform/canvas/canvas.h"
#include "tests/tutorial/tutorial_test.h"
#include "tutorial/stepping/tutorial.h"

namespace Vexo::Pimlo {
namespace {

class TutorialOverlay : public TutorialTest {
 protected:
  // Asks the canvases what lies topmost at the point. The overlay takes the touch if that object
  // is its own; a point with nothing under it counts as not taken.
  bool TakesTouchAt(Vec2 point) {
    const Object* touched = Run::Current().Get<Canvases>().At(point);
    return touched && touched->IsBelow(overlay.sceneRoot->Owner());
  }
  Vec2 ArrowTip() { return game->app.Find("Tutorial/Arrow/Container/Tip")->WorldPosition().XY(); }

  TutorialSceneController& overlay = *game->Get<TutorialSceneController>();
};

TEST_F(TutorialOverlay, PointsAtABareSpotAndLetsOnlyTouchesNearItThrough) {
  const ScreenSpot spot = [] { return Vec2{300, 700}; };
  overlay.StartTutorial();
  overlay.SetStepMode(TutorialSteppingMode::None)
      .AddArrow(spot, ArrowAnchor::UpperRight)
      .SetClickMask(spot)
      .Play();
  game->Run(1);
  EXPECT_LT((ArrowTip() - spot()).Length(), 2);
  // This point is about 57 away from the spot and gets through; the next is 200 away and is
  // caught.
  EXPECT_FALSE(TakesTouchAt({340, 660}));
  EXPECT_TRUE(TakesTouchAt({300, 900}));

  game->Await(overlay.Hide());
  EXPECT_TRUE(IsOverlayOutOfTheWay());
}

TEST_F(TutorialOverlay, TheArrowKeepsItsDistanceFromTheTarget) {
  const Object& page = Copy(*game->app.PutScene("Page", R"({"components": [{"is": "Canvas"}],
      "children": [{"name": "Target", "rectangle": {"size": [200, 100]}}]})"));
  // The distance counts in halves of the target's size from its centre at {540, 960}. At 2 to the
  // left the tip is at 540 - 2 * 100 = 340, at 3 above it is at 960 + 3 * 50 = 1110. The offset is
  // added last: 960 - 50 - 20 = 890.
  const struct {
    ArrowAnchor anchor;
    float distance;
    Vec2 offset, tip;
  } cases[] = {{ArrowAnchor::MiddleRight, 1, {}, {640, 960}},
               {ArrowAnchor::MiddleLeft, 2, {}, {340, 960}},
               {ArrowAnchor::UpperCenter, 3, {}, {540, 1110}},
               {ArrowAnchor::LowerCenter, 1, {30, -20}, {570, 890}}};
  overlay.StartTutorial();
  for (const auto& [anchor, distance, offset, tip] : cases) {
    overlay.SetStepMode(TutorialSteppingMode::None)
        .AddArrow(page.Find("Target"), anchor, distance, offset)
        .Play();
    game->Run(1);
    EXPECT_LT((ArrowTip() - tip).Length(), 2) << ArrowTip().x << ", " << ArrowTip().y;
  }
}

// The shape's pivot is its lower left corner, so a plain hole reaches far to the right and a little upwards.
TEST_F(TutorialOverlay, TheHoleIsMirroredAndThenTurnedAboutItsSpot) {
  Sprite cornered = *game->app.content.Get<Sprite>("tutorial/mask_power_up_bar");
  cornered.pivot = {};
  const Asset<Sprite> shape = game->app.content.Put("cornered", cornered);
  const Vec2 spot{540, 960};
  // Each `open` lies inside the hole of its own row only. Mirroring takes {250, 50} to {-250, 50},
  // and the quarter turn then takes that to {-50, -250}. Turning first would give {50, 250}
  // instead.
  const struct {
    float rotation;
    bool mirrorHorizontal, mirrorVertical;
    Vec2 open;
  } cases[] = {{0, false, false, {250, 50}},
               {0, true, false, {-250, 50}},
               {0, false, true, {250, -50}},
               {90, false, false, {-50, 250}},
               {90, true, false, {-50, -250}}};
  overlay.StartTutorial();
  for (const auto& row : cases) {
    game->Await(overlay.sceneRoot->mask->ShowMask([&] { return spot; }, shape, [] { return Vec2(300, 100); },
                                                  row.rotation, row.mirrorHorizontal, row.mirrorVertical));
    // Every row is tried at all five points: its own must let the touch through, the other four
    // must catch it.
    for (const auto& probe : cases)
      EXPECT_EQ(TakesTouchAt(spot + probe.open), &probe != &row) << &row - cases << " at " << &probe - cases;
  }
}

// It notes its three steps as they are built.
struct CountingTutorial final : BaseTutorial<BaseTutorialInData> {
  using Tutorial::DoStep;
  bool CanActivateInternal(const BaseTutorialInData&) const override { return true; }
  Steps BeginInternal(const BaseTutorialInData&) override {
    // The three steps share one function, so the number noted comes from `Step()` at the moment of
    // building.
    return Steps(3, [this] { built.push_back(Step()); });
  }

  std::vector<int> built;
};

TEST_F(TutorialOverlay, ATutorialGoesOnFromTheStepThatItHasJumpedTo) {
  CountingTutorial tutorial;
  int completions = 0;
  tutorial.onCompleted.Add([&] { completions++; });
  tutorial.Begin(BaseTutorialInData(), overlay);
  tutorial.DoStep(2);
  tutorial.DoStep(0);
  tutorial.OnTutorialSceneClick();
  // There is no step 7, so this completes the tutorial. The click after it must neither build a
  // step nor complete it a second time.
  tutorial.DoStep(7);
  tutorial.OnTutorialSceneClick();
  game->Run(1);
  EXPECT_THAT(tutorial.built, testing::ElementsAre(0, 2, 0, 1));
  EXPECT_EQ(completions, 1);
}

}  // namespace
}  // namespace Vexo::Pimlo
