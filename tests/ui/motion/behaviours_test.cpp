/*
 * Checks small components that link animation, sound and material, each on a toy object. Show
 * builds such a toy from JSON, hands it the sound service and only then switches it on. The tests
 * send clip events or let time run, and then read the sounds, the log, the material or the calls a
 * listener wrote down.
 */
#include "ui/motion/behaviours.h"

#include <gtest/gtest.h>

#include "tests/support/game.h"
#include "ui/motion/animations.h"
#include "ui/motion/animator_helpers.h"

namespace Vexo::Pimlo {

class BehavioursTest : public testing::Test {
 protected:
  Object& Show(std::string_view components) {
    // The template is inactive so that the components have their sound service before they become
    // active.
    game.app.PutScene("Toy",
                      R"({"name": "Toy", "active": false, "components": [)" + std::string(components) + "]}");
    Object& toy = Copy(*game.app.content.Get<Template>("Toy"));
    SetSoundServiceOnThisAndInChildren(toy, *game.Get<ISoundService>());
    toy.SetActive(true);
    // Whatever sounded while the toy was made is dropped, so the tests count from zero.
    game.app.sounds.clear();
    return toy;
  }
  Game game;
};

TEST_F(BehavioursTest, AnimationsSoundButNeverLoop) {
  Object& toy = Show(R"({"is": "AnimationEventReceiver"},
      {"is": "PlaySoundFromListComponent", "events": ["interface/SfxOpenPopup"]})");
  CallClipEvent(toy, {.function = "SoundEvent", .asset = "interface/SfxClosePopup"});
  CallClipEvent(toy, {.function = "PlaySoundFromList", .number = 0});
  CallClipEvent(toy, {.function = "SoundAnimationEvent", .asset = "interface/WagonLeaves"});
  CallClipEvent(toy, {.function = "AnimationSoundEventDEPRECATED", .text = "WinOverlayFirstTry"});
  game.Run(0.1);
  EXPECT_EQ(game.app.sounds.size(), 4u);
  // Neither of these two may sound: the first names a loop, and the second asks for index 1 of a
  // list whose single entry has index 0.
  CallClipEvent(toy, {.function = "SoundEvent", .asset = "interface/RewardsCoinsLoop"});
  CallClipEvent(toy, {.function = "PlaySoundFromList", .number = 1});
  game.Run(0.1);
  EXPECT_EQ(game.app.sounds.size(), 4u);
  EXPECT_EQ(game.app.log.Lines(LogKind::Warning).back(), "Sound Event index 1 is out of range");
}

TEST_F(BehavioursTest, ASoundRepeatsForAsLongAsItsObjectIsThere) {
  Object& toy =
      Show(R"({"is": "RepeatSoundWhileActive", "spacing": 1, "soundEvent": "interface/SfxOpenPopup"})");
  game.Run(2.5);
  // With a spacing of 1, three sounds in 2.5 seconds mean that the first does not wait for a full
  // second; otherwise there would be two.
  EXPECT_EQ(game.app.sounds.size(), 3u);
  toy.SetActive(false);
  game.Run(2);
  EXPECT_EQ(game.app.sounds.size(), 3u);
}

TEST_F(BehavioursTest, AMaterialLearnsOfATurnOnceItHasEnded) {
  Object& toy = MakeObject("Toy");
  const auto& sprite = toy.Add<SpriteRenderer>();
  toy.Add<ShaderSetRotation>();
  game.Run(0.1);
  TurnTo(toy, 90, 1);
  game.Run(0.5);
  EXPECT_EQ(sprite.GetMaterial()->ColourOf("_EulerAngles").b, 0);
  game.Run(0.6);
  // The turn of 90 arrives with its sign changed, in the blue part of the colour. Halfway through
  // the turn it was still 0.
  EXPECT_EQ(sprite.GetMaterial()->ColourOf("_EulerAngles").b, -90);
}

struct ClipListener final : Component {
  void ReceiveClipEvent(const ClipEvent& event) override { calls += event.function; }
  std::string calls;
};

TEST_F(BehavioursTest, AClipInATweenSendsEachEventOnce) {
  Clip clip{.length = 1};
  // The events b and c lie 0.005 seconds apart, so that one step of the game passes both. Those at
  // 0 and 1 check that the very ends of the clip are not left out.
  clip.events = {{.time = 0, .function = "a"},
                 {.time = 0.505f, .function = "b"},
                 {.time = 0.51f, .function = "c"},
                 {.time = 1, .function = "d"}};
  Object& toy = MakeObject("Toy");
  const auto& listener = toy.Add<ClipListener>();
  const Tween playing = DoPlayAnimationWithEvents(toy, game.app.content.Put<Clip>("toy", clip), -1);
  game.Run(0.25);
  EXPECT_EQ(listener.calls, "a") << "a negative duration means the clip's own";
  game.RunUntil([&] { return !playing.Active(); });
  EXPECT_EQ(listener.calls, "acbd") << "of those that come together the last is first";
}

}  // namespace Vexo::Pimlo
