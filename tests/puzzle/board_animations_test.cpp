/*
 * Times the animations around the board against the running game: the dark sheet, boosters flying
 * in, the shaking camera and the hammer. LevelDriver prepares and opens a level, and the tests
 * then step frame by frame and note when something visible changes. The expected moments are in
 * seconds from the start of that watching, not of the level.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/frame/grid_helpers.h"
#include "platform/world/renderer.h"
#include "tests/support/levels.h"

namespace Vexo::Pimlo {
namespace {

using Dedoduva::BoosterType;
using Dedoduva::LevelConfig;
using testing::DoubleNear;
using testing::ElementsAre;

class BoardAnimations : public testing::Test {
 protected:
  Object& Part(const std::string& name) { return *game.app.Find("Dedoduva/BoardAnimations/" + name); }
  bool IsDark() {
    const SpriteRenderer& sheet = *Part("DarkSheet").Get<SpriteRenderer>();
    // The sheet fades, so it counts as dark only above this opacity; the moments noted lie inside
    // the fade.
    return sheet.IsEnabled() && sheet.GetColour().a > 0.35f;
  }
  Vec3 CameraPosition() { return driver.Puzzle().sceneRoot->camera->Owner().WorldPosition(); }
  void Begin(const LevelConfig& level, const std::vector<BoosterType>& boosters, bool isRested) {
    // The session must be prepared before boosters are added, and they must be in it before the
    // level opens.
    driver.Prepare(level);
    driver.AddBoosters(boosters, isRested);
    driver.Open();
    driver.AwaitFirstTick();
  }
  // The moments within the next seconds at which the answer changes; it counts as false before.
  std::vector<double> Changes(const std::function<bool()>& question, int seconds) {
    std::vector<double> moments;
    for (int frame = 0; frame < seconds * 60; frame++) {
      // An odd number of moments means that the last answer was true. Even places in the list are
      // thus where it became true, odd ones where it became false.
      if (question() != (moments.size() % 2 == 1)) moments.push_back(frame / 60.0);
      game.app.Step();
    }
    return moments;
  }
  // Allows about 7 frames either way.
  static auto At(double seconds) { return DoubleNear(seconds, 0.12); }

  Game game;
  LevelDriver driver{game};
};

TEST_F(BoardAnimations, TheBoardIsDarkFromTheFirstBoosterToTheLastAndNeverStaysSo) {
  const auto dark = [&] { return IsDark(); };
  Begin(OneMoveLevel(), {}, true);
  // Exactly two moments: it darkens once and lightens once. A flicker between boosters would add
  // more, and a sheet that stayed dark would leave out the second.
  EXPECT_THAT(Changes(dark, 3), ElementsAre(At(0.05), At(1.55)));
  Begin(OneMoveLevel(), {BoosterType::Placement}, false);
  EXPECT_THAT(Changes(dark, 3), ElementsAre(At(0.05), At(1.1)));
  Begin(OneMoveLevel(), {BoosterType::Placement, BoosterType::Turns}, true);
  EXPECT_THAT(Changes(dark, 7), ElementsAre(At(0.05), At(5.15)));

  LevelConfig noRoom = OneMoveLevel();
  // With no square to put a blaster on, the animation has no target, yet the board must become
  // light again.
  for (int x = 0; x < 8; x++)
    for (int y = 0; y < 8; y++) noRoom.squares[{x, y}].validPlacementPosition = false;
  Begin(noRoom, {BoosterType::Placement}, true);
  EXPECT_THAT(Changes(dark, 3), ElementsAre(At(0.05), At(2.1)));
}

TEST_F(BoardAnimations, OnlyABlasterThatHasASquareFliesThere) {
  for (const std::string missing : {"Line", "Bomb"}) {
    const std::string placed = missing == "Line" ? "Bomb" : "Line";
    LevelConfig level = OneMoveLevel();
    level.board[{7, 7}] = {Dedoduva::SquareObjectKind::Blaster, 4};
    // Leaves (5, 2) as the only square allowed, so the target is known without knowing how it is
    // chosen.
    for (int x = 0; x < 8; x++)
      for (int y = 0; y < 8; y++) level.squares[{x, y}].validPlacementPosition = Cell{x, y} == Cell{5, 2};
    driver.Prepare(level);
    const auto booster = std::make_shared<Dedoduva::PlacementBoosterConfig>();
    booster->blasterTypes = {placed == "Bomb" ? BlasterType::Bomb : BlasterType::LineV};
    // Set on the session directly, to name a single blaster; it has to happen after Prepare and
    // before Open.
    driver.session->activeBoosters = {booster};
    driver.Open();
    driver.AwaitFirstTick();
    game.Run(1.2);

    const Object& animation = *game.app.Find("DedoduvaUI/PlacementBooster");
    const Vec2 square = driver.Puzzle().sceneRoot->GetScreenPosition({5, 2});
    for (const char* part : {"Blaster", "Effect"}) {
      EXPECT_TRUE(animation.Find(placed + part)->IsActive());
      // Both are compared in screen pixels, as the animation belongs to the interface and the
      // square to the world.
      EXPECT_LT((animation.Find(placed + part)->WorldPosition().XY() - square).Length(), 1) << placed << part;
    }
    EXPECT_GT(animation.Find(placed + "Blaster")->Get<Group>()->Alpha(), 0.5f);
    EXPECT_EQ(animation.Find(missing + "Blaster")->Get<Group>()->Alpha(), 0);
    EXPECT_FALSE(animation.Find(missing + "Effect")->IsActive());
  }
}

TEST_F(BoardAnimations, ABombShakesTheCameraAndTheNextAttemptFindsItAtRest) {
  LevelConfig level = OneMoveLevel(30);
  level.board[{5, 5}] = {Dedoduva::SquareObjectKind::Blaster, static_cast<int>(BlasterType::Bomb)};
  driver.Play(level);
  const Vec3 rest = CameraPosition();
  driver.TapSquare({5, 5});
  driver.TapSquare({5, 5});
  // Stops in the middle of the shaking, so the next attempt begins with a displaced camera.
  game.RunUntil([&] { return (CameraPosition() - rest).Length() > 0.1f; });
  driver.Prepare(level);
  game.Await(driver.Puzzle().Init(driver.session));
  // Compared exactly: even a small rest would add up over many attempts.
  EXPECT_EQ(CameraPosition(), rest);
}

TEST_F(BoardAnimations, TheHammerStrikesOnTimeAlsoWhenItIsUsedAgainAtOnce) {
  driver.Own(Dedoduva::PowerUpType::Hammer, 2);
  driver.Play(OneMoveLevel(30));
  const Vec3 rest = CameraPosition();
  game.player.Tap("PowerUps/Hammer");
  game.Run(0.2);
  EXPECT_TRUE(IsDark());
  driver.TapSquare({0, 7});
  // No change at all within the first second. The blow falls in the 0.2 seconds after it, when the
  // camera starts to shake.
  EXPECT_THAT(Changes([&] { return CameraPosition() != rest; }, 1), ElementsAre());
  game.Run(0.2);
  EXPECT_NE(CameraPosition(), rest);

  game.player.Tap("PowerUps/Hammer");
  game.Run(0.1);
  // The second use only proves something while the hammer of the first is still visible.
  ASSERT_TRUE(Part("Hammer").IsActive()) << "the first blow is not over yet";
  driver.TapSquare({5, 7});
  const Vec3 square = driver.Puzzle().sceneRoot->board->ToWorld({5, 7, 0});
  // It has to be at the new square at once and not finish its way at the old one.
  EXPECT_LT((Part("Hammer").WorldPosition() - square).Length(), 0.01f);
  // It is visible from the start, hence 0, and goes 1.75 seconds after the second tap. If the end
  // of the first blow still hid it, an earlier moment would show up.
  EXPECT_THAT(Changes([&] { return Part("Hammer").IsActive(); }, 3), ElementsAre(At(0), At(1.75)));
  EXPECT_FALSE(IsDark());
}

}  // namespace
}  // namespace Vexo::Pimlo
