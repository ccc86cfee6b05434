#include "platform/canvas/canvas.h"
#include "tests/tutorial/tutorial_test.h"
#include "tutorial/overlay/tutorial_scene_controller.h"

namespace Vexo::Pimlo {
namespace {

using namespace Platform;
using TutorialOverlay = TutorialTest;

TEST_F(TutorialOverlay, PointsAtABareSpotAndLetsOnlyTouchesNearItThrough) {
  auto& overlay = *game->Get<TutorialSceneController>();
  const auto takesTouchAt = [&](Vec2 point) {
    const Object* touched = Platform::Run::Current().Get<Canvases>().At(point);
    return touched && touched->IsBelow(overlay.sceneRoot->Owner());
  };
  const ScreenSpot spot = [] { return Vec2{300, 700}; };
  overlay.StartTutorial();
  overlay.SetStepMode(TutorialSteppingMode::None)
      .AddArrow(spot, ArrowAnchor::UpperRight)
      .SetClickMask(spot)
      .Play();
  game->Run(1);
  EXPECT_LT((game->app.Find("Tutorial/Arrow/Container/Tip")->WorldPosition().XY() - spot()).Length(), 2);
  EXPECT_FALSE(takesTouchAt({340, 660}));
  EXPECT_TRUE(takesTouchAt({300, 900}));

  game->Await(overlay.Hide());
  EXPECT_TRUE(IsOverlayOutOfTheWay());
}

}  // namespace
}  // namespace Vexo::Pimlo
