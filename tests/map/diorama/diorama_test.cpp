#include <gtest/gtest.h>

#include <numeric>
#include <set>

#include "app/scene/event_system_service.h"
#include "app/scene/scene_controller_service.h"
#include "app/sound/sound_service.h"
#include "map/diorama/brush_strokes.h"
#include "map/diorama/map_camera_scene_controller.h"
#include "map/diorama/map_input_receiver.h"
#include "map/diorama/map_scene_root.h"
#include "platform/canvas/touches.h"
#include "platform/world/camera.h"
#include "tests/support/game.h"

namespace Vexo::Pimlo {
namespace {

// A diorama before the map's camera, without the rest of the map.
struct Diorama {
  explicit Diorama(float width = 1080) : game(HeadlessSetup{.screen = {width, 1920}}) {
    const auto load = game.Get<SceneControllerService>()->LoadAsync<MapCameraSceneController>();
    game.RunUntil([&] { return load.IsOver(); });
    camera = load.Take();
    root = Copy(*game.app.content.Get<Template>("001_vnq_zandrel")).Get<MapSceneRoot>();
    camera->Init([this] { return strip; }, *root->cameraSettings);
    game.Run(0.05);
  }
  KeySightGameView& Sight(const std::string& name) const {
    return game.app.Get<KeySightGameView>("001_vnq_zandrel/Flats/001_vnq_zandrel_" + name);
  }
  // The point counts from the upper left corner, as in the pictures of the art scripts.
  testing::AssertionResult ShowsFountainAt(Vec2 expected) const {
    const Vec3 seen = camera->Camera().WorldToScreen(Sight("fountain").ButtonPosition());
    if ((Vec2{seen.x, 1920 - seen.y} - expected).Length() < 1.5f) return testing::AssertionSuccess();
    return testing::AssertionFailure() << "it is at " << seen.x << ", " << 1920 - seen.y;
  }
  bool TakesTouches() { return game.Get<IEventSystemService>()->IsEnabled(); }

  Game game;
  MapCameraSceneController* camera = nullptr;
  MapSceneRoot* root = nullptr;
  float strip = 0;
};

TEST(MapCamera, FollowsTheStripAndFliesToKeySightsAndBack) {
  Diorama map;
  EXPECT_TRUE(map.ShowsFountainAt({391, 1118}));
  map.strip = 1;
  map.game.Run(0.05);
  EXPECT_TRUE(map.ShowsFountainAt({160, 1058}));

  map.camera->AnimateZoomIn(map.Sight("bridge").CameraFocus());
  map.game.Run(0.9);
  EXPECT_FALSE(map.TakesTouches());
  map.game.Run(0.15);
  EXPECT_TRUE(map.TakesTouches());

  bool isHalfWay = false;
  map.camera->AnimateSwitch(map.Sight("fountain").CameraFocus(), [&] { isHalfWay = true; });
  map.game.Run(0.45);
  EXPECT_FALSE(isHalfWay);
  map.game.Run(0.1);
  EXPECT_TRUE(isHalfWay);
  map.strip = 0;
  map.game.Run(0.5);
  EXPECT_TRUE(map.ShowsFountainAt({540, 1092}));

  map.camera->AnimateZoomOut();
  map.game.Run(1.05);
  EXPECT_TRUE(map.ShowsFountainAt({391, 1118}));
  EXPECT_FALSE(map.camera->ZoomIn());
  EXPECT_TRUE(map.TakesTouches());
}

TEST(MapCamera, ShowsAsMuchFromLeftToRightOnATallScreen) {
  Diorama map(864);
  map.strip = 0.5f;
  map.game.Run(0.05);
  EXPECT_TRUE(map.ShowsFountainAt({207, 1064}));
}

TEST(MapCamera, LeftInMidFlightItFreesTheTouchesAndBeginsAnewInTheOverview) {
  Diorama map;
  map.camera->AnimateZoomIn(map.Sight("bridge").CameraFocus());
  map.game.Run(0.5);
  const Task<> leave =
      map.game.Get<SceneControllerService>()->UnloadAsync<MapCameraSceneController>(UnloadOption::Deactivate);
  EXPECT_TRUE(map.TakesTouches());
  map.camera->Init([] { return 0.f; }, *map.root->cameraSettings);
  map.game.Run(0.2);
  EXPECT_TRUE(map.ShowsFountainAt({391, 1118}));
}

TEST(Dioramas, TheBrushCoversEveryLandmarkAndATapFindsIt) {
  Diorama map;
  map.strip = 0.5f;
  map.game.Run(0.05);
  int landmarks = 0;
  for (const auto& file : std::filesystem::directory_iterator(ContentBesideProgram() / "dioramas")) {
    Destroy(map.root->Owner());
    map.root = Copy(*map.game.app.content.Get<Template>(file.path().stem().string())).Get<MapSceneRoot>();
    for (const Handle<KeySightGameView>& sight : map.root->keySights) {
      SCOPED_TRACE(sight->Id());
      landmarks++;
      const Camera& camera = map.camera->Camera();
      const Vec2 middle = camera.WorldToScreen(sight->Owner().ToWorld({0, 2.5f})).XY();
      EXPECT_EQ(Run::Current().Get<World>().Pick(camera.ScreenToRay(middle)), &sight->Owner());

      const std::vector<Vec2>& outline = sight->Owner().Get<PickArea>()->Outline();
      const BrushStrokes strokes(outline);
      for (Vec2 point : outline) EXPECT_EQ(strokes.PaintAt(point, 1), 1);
      EXPECT_EQ(strokes.PaintAt({0, 0.2f}, 0.5f), 0);
    }
  }
  EXPECT_EQ(landmarks, 25);
}

TEST(Dioramas, TheZoomShowsTheFlagBesideALandmarkWhole) {
  for (const float width : {864.f, 1080.f, 1440.f}) {
    Diorama map(width);
    int flags = 0;
    for (const auto& file : std::filesystem::directory_iterator(ContentBesideProgram() / "dioramas")) {
      Destroy(map.root->Owner());
      map.root = Copy(*map.game.app.content.Get<Template>(file.path().stem().string())).Get<MapSceneRoot>();
      for (const Handle<KeySightGameView>& sight : map.root->keySights) {
        map.camera->SetToZoomIn(sight->CameraFocus());
        map.game.Run(0.05);
        const Vec3 tip = sight->Owner().Find("MedalFlag")->ToWorld({1.17f, 2.28f});
        const float x = map.camera->Camera().WorldToScreen(tip).x;
        EXPECT_GT(std::min(x, width - x), 15) << sight->Id() << " on a screen " << width << " wide";
        flags++;
      }
    }
    EXPECT_EQ(flags, 25);
  }
}

// Returns what would answer a tap on the inner part of this landmark in its place, or null.
const Object* FigureBefore(const KeySightGameView& landmark, const Camera& camera) {
  const std::vector<Vec2>& outline = landmark.Owner().Get<PickArea>()->Outline();
  const Vec2 middle = std::accumulate(outline.begin(), outline.end(), Vec2()) / float(outline.size());
  for (const Vec2 corner : outline) {
    const Vec3 spot = landmark.Owner().ToWorld(Lerp(middle, corner, 0.75f));
    const Object* hit = Run::Current().Get<World>().Pick(camera.ScreenToRay(camera.WorldToScreen(spot).XY()));
    if (hit && hit->Get<MapInteraction>()) return hit;
  }
  return nullptr;
}

TEST(Dioramas, FiguresAnswerATapAndTakeNoneFromALandmark) {
  Diorama map(1440);  // the widest screen
  for (const auto& file : std::filesystem::directory_iterator(ContentBesideProgram() / "dioramas")) {
    Destroy(map.root->Owner());
    map.root = Copy(*map.game.app.content.Get<Template>(file.path().stem().string())).Get<MapSceneRoot>();
    map.camera->Init([&map] { return map.strip; }, *map.root->cameraSettings);
    SetSoundServiceOnThisAndInChildren(map.root->Owner(), *map.game.Get<ISoundService>());
    const auto figures = map.root->Owner().AllBelow<EventMapInteraction>();
    std::set<const Object*> reachable, onPhones;
    for (const float strip : {0.f, 0.25f, 0.5f, 0.75f, 1.f}) {
      map.strip = strip;
      map.game.Run(0.05);
      for (const Handle<KeySightGameView>& sight : map.root->keySights) {
        const Object* figure = FigureBefore(*sight, map.camera->Camera());
        EXPECT_FALSE(figure) << figure->Path() << " stands before " << sight->Id() << " at " << strip;
      }
      for (const EventMapInteraction* figure : figures) {
        const Object& object = figure->Owner();
        const Object& picture = *object.Find("Figure");
        const Camera& camera = map.camera->Camera();
        const Vec2 middle = camera.WorldToScreen(picture.ToWorld({0, 0.3f})).XY();
        // Below lies the strip of levels.
        if (middle.x < 40 || middle.x > 1400 || middle.y < 470 ||
            Run::Current().Get<World>().Pick(camera.ScreenToRay(middle)) != &object)
          continue;
        reachable.insert(&object);
        if (std::abs(middle.x - 720) < 500) onPhones.insert(&object);
      }
    }
    EXPECT_GE(onPhones.size(), 2u) << file.path();
    for (EventMapInteraction* figure : figures) {
      SCOPED_TRACE(figure->Owner().Path());
      EXPECT_TRUE(reachable.contains(&figure->Owner()));
      const Object& picture = *figure->Owner().Find("Figure");
      const auto pose = [&] {
        return std::array{picture.LocalPosition(), picture.LocalAngles(), picture.LocalScale()};
      };
      const auto rest = pose();
      const std::size_t heard = map.game.app.sounds.size();
      figure->Interact();
      map.game.Run(0.25);
      EXPECT_FALSE(pose() == rest);
      EXPECT_EQ(map.game.app.sounds.size(), heard + 1);
      map.game.Run(2);
      EXPECT_TRUE(pose() == rest);
    }
  }
}

TEST(MapInputReceiver, TellsTapsFromMoves) {
  RegisterGameComponents();
  Headless app;
  Copy(*app.PutScene("Map", R"({"name": "Map", "components": [{"is": "Canvas"}], "children": [
    {"name": "Input", "rectangle": {"anchorMin": [0, 0], "anchorMax": [1, 1]},
     "components": [{"is": "TouchTarget"}, {"is": "MapInputReceiver"}]}]})"));
  app.Step();
  auto& receiver = app.Get<MapInputReceiver>("Map/Input");
  std::string heard;
  receiver.tap.Add([&](Vec2) { heard += "tap "; });
  receiver.endMove.Add([&] { heard += "moved "; });
  receiver.zoom.Add([&](float factor, Vec2, Vec2) { heard += factor > 1 ? "in " : "out "; });
  receiver.endZoom.Add([&] { heard += "zoomed "; });

  app.Press({500, 500});
  app.Step();
  app.Move({600, 500});
  app.Step();
  app.Lift({600, 500});
  app.Step();
  app.Tap(Vec2{500, 500});
  for (float notches : {1.f, -1.f}) {
    Run::Current().Get<Touches>().Wheel({500, 500}, notches);
    app.Run(0.15);
  }
  app.Run(0.1);
  EXPECT_EQ(heard, "moved tap in out zoomed ");
}

}  // namespace
}  // namespace Vexo::Pimlo
