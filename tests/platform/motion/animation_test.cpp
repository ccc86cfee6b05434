/*
 * Runs clips, animators and tween sets on a lamp built from JSON and checks what they write and
 * which events they send. The fixture puts clips into its Content under short names, Make copies a
 * lamp with the wanted components, and Pass moves the run on in frames of a sixtieth of a second.
 * Clips write to the Light and to the child Arm, and events end in Light::heard, so the tests read
 * their results there.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "platform/content/content.h"
#include "platform/device/temporary_folder.h"
#include "platform/motion/animator.h"
#include "platform/motion/clip_player.h"
#include "platform/motion/motion_components.h"
#include "platform/motion/tween_set.h"
#include "platform/scene/scenes.h"
#include "platform/scene/template.h"

namespace Vexo {

using testing::ElementsAre;
using testing::HasSubstr;

// Nested in Light, so that a track has to find its way along style.colour.a.
struct LightStyle {
  Colour colour;
  void Fields(FieldVisitor& f) { f.Each(NAMED(colour)); }
};

class Light : public Component {
 public:
  void Fields(FieldVisitor& f) override { f.Each(NAMED(watts, style)); }
  void ReceiveClipEvent(const ClipEvent& event) override {
    heard.push_back(event.function);
    if (event.function == "destroy") Destroy(Owner());
  }

  float watts = 40;
  LightStyle style;
  // Shared by all lights, so it can still be read when the lamp has been destroyed, and has to be
  // cleared before each test.
  static inline std::vector<std::string> heard;
};

class AnimationTest : public testing::Test {
 protected:
  AnimationTest() {
    Light::heard.clear();
    RegisterMotionComponents();
    RegisterComponent<Light>();
    run.Get<Container>().BindValue(content);
    // The events stand out of order on purpose of the check below: they must be sent by their
    // time, not by their place in the list.
    Put<Clip>("swing", R"({
        "tracks": [{"of": "Arm", "property": "angles.z", "keys": "0: 0, 0.5: 90, 1: 0"},
                   {"property": "Light.style.colour.a", "keys": "0: 1, 1: 0"},
                   {"property": "Light.watts", "keys": "0: 0, 1: 100"}],
        "events": [{"at": 0.5, "call": "middle"}, {"at": 0, "call": "begin"}, {"at": 1, "call": "end"}]})");
    // Has a length but no events, so playing it adds nothing to heard.
    Put<Clip>("blink", R"({"length": 0.25})");
  }
  template <class T>
  void Put(const std::string& address, std::string_view json) {
    T value;
    FillFromTree(value, Json::Parse(json), address, &content);
    content.Put(address, std::move(value));
  }
  void Pass(float seconds) {
    // Rounded, because a product such as 0.1f * 60 need not be exactly 6, and cutting it off could
    // lose a frame.
    for (int i = 0; i < std::lround(seconds * 60); i++) run.Frame(1.0 / 60);
  }
  // The components are joined on after a comma, so there must be at least one or the JSON is
  // broken.
  Object& Make(const std::string& components) {
    const std::string text = R"({"name": "Lamp", "components": [{"is": "Light"}, )" + components +
                             R"(], "children": [{"name": "Arm", "id": "arm"}]})";
    return Copy(Template(Json::Parse(text), "lamp", content));
  }

  // Members are destroyed from the last to the first: the run with its objects goes before the
  // content, and the content before its folder.
  TemporaryFolder folder;
  Content content{folder.Path()};
  Vexo::Run run;
};

TEST_F(AnimationTest, ClipsShowAnyMoment) {
  Object& lamp = Make(R"({"is": "ClipPlayer"})");
  const Asset<Clip> clip = content.Get<Clip>("swing");
  ShowClip(lamp, clip, 0.5f);
  EXPECT_EQ(lamp.Find("Arm")->LocalAngles().z, 90);
  EXPECT_NEAR(lamp.Get<Light>()->style.colour.a, 0.5f, 1e-5f);
  EXPECT_NEAR(lamp.Get<Light>()->watts, 50, 1e-3f);
  ShowClip(lamp, clip, 0);
  EXPECT_EQ(lamp.Find("Arm")->LocalAngles().z, 0);

  // Forwards it would end at 100 watts. Ending at 0 shows that the last argument turns the clip
  // around.
  TweenClip(lamp, clip, 0.5f, true);
  Pass(0.5f);
  EXPECT_EQ(lamp.Get<Light>()->watts, 0);
}

TEST_F(AnimationTest, PlayersSendEveryEventOnceInEachPass) {
  Object& lamp = Make(R"({"is": "ClipPlayer", "clips": ["swing", "blink"], "loop": true})");
  // The clip lasts one second, so the second pass has come to 0.25 and has sent only its first
  // event.
  Pass(1.25f);
  EXPECT_THAT(Light::heard, ElementsAre("begin", "middle", "end", "begin"));
  lamp.Get<ClipPlayer>()->Play("blink");
  Pass(2);
  EXPECT_EQ(Light::heard.size(), 4u);
  lamp.SetActive(false);
  lamp.SetActive(true);  // plays its first clip again
  Pass(0.1f);
  EXPECT_EQ(Light::heard.size(), 5u);
}

TEST_F(AnimationTest, AnEventMayDestroyItsObject) {
  // Neither event has a time, so they fall due together, and the second must not follow once the
  // first has destroyed the lamp.
  Put<Clip>("fatal", R"({"length": 1, "events": [{"call": "destroy"}, {"call": "after"}]})");
  Make(R"({"is": "ClipPlayer", "clips": ["fatal"]})");
  Pass(0.1f);
  EXPECT_THAT(Light::heard, ElementsAre("destroy"));
}

TEST_F(AnimationTest, AnAnimatorPlaysItsOwnClipAndPutsBackWhatWasCutShort) {
  Put<Clip>("hang", R"({"tracks": [{"of": "Arm", "property": "angles.z", "keys": "0: 5"}]})");
  Put<AnimatorStates>("lamp",
                      R"({"rest": "hang", "states": [{"name": "On", "clip": "blink"}, {"name": "Off"}]})");
  // The lamp's own clip for On takes the place of blink, so the arm swings.
  Object& lamp = Make(R"({"is": "Animator", "states": "lamp", "clips": {"On": "swing"}})");
  Pass(0.5f);
  EXPECT_NEAR(lamp.Find("Arm")->LocalAngles().z, 90, 1);
  lamp.Get<Animator>()->Play("Off");
  // The arm takes its angle from the rest clip within Play itself, without waiting for a frame.
  EXPECT_EQ(lamp.Find("Arm")->LocalAngles().z, 5);
}

TEST_F(AnimationTest, AnimatorsFollowTheirRules) {
  // A rule without a trigger or flag is followed when the clip of its state ends, and one without
  // a from holds in whatever state the animator is.
  Put<AnimatorStates>("lamp", R"({
      "states": [{"name": "Off"}, {"name": "Swing", "clip": "swing"}, {"name": "Blink", "clip": "blink", "loop": true}],
      "rules": [{"from": "Off", "trigger": "Go", "to": "Swing"}, {"from": "Swing", "to": "Blink"},
                {"flag": "Broken", "to": "Off"}]})");
  Object& lamp = Make(R"({"is": "Animator", "states": "lamp"})");
  Animator& animator = *lamp.Get<Animator>();
  EXPECT_EQ(animator.State(), "Off");
  // Off has no clip, so the length is that of Swing.
  EXPECT_EQ(animator.FirstClipLength(), 1);

  int ends = 0;
  // A trigger waits until a frame lets a rule use it up, and is then gone.
  animator.SetTrigger("Go");
  EXPECT_TRUE(animator.IsPending("Go"));
  Pass(0.1f);
  EXPECT_EQ(animator.State(), "Swing");
  EXPECT_FALSE(animator.IsPending("Go"));
  EXPECT_EQ(animator.StateLength(), 1);
  animator.AtClipEnd([&] { ends++; });
  Pass(1);
  EXPECT_EQ(animator.State(), "Blink");
  EXPECT_EQ(ends, 1);

  animator.SetFlag("Broken", true);
  Pass(0.1f);
  EXPECT_EQ(animator.State(), "Off");

  // The part before the dot is dropped, and the state changes at once.
  animator.Play("Base Layer.Blink");
  EXPECT_EQ(animator.State(), "Blink");
  animator.SetFlag("Broken", false);
  animator.SetTrigger("Go");
  // Switching the object off and on goes back to the first state and forgets waiting triggers.
  lamp.SetActive(false);
  lamp.SetActive(true);
  EXPECT_EQ(animator.State(), "Off");
  EXPECT_FALSE(animator.IsPending("Go"));
}

// Levels wait for the end of their animations, so that must come even when an animation is missing.
TEST_F(AnimationTest, AMissingStateEndsInTheNextFrame) {
  Object& lamp = Make(R"({"is": "Animator"})");
  int ends = 0;
  lamp.Get<Animator>()->Play("Nowhere");
  lamp.Get<Animator>()->AtClipEnd([&] { ends++; });
  run.Frame(1.0 / 60);
  // One more frame, to see that the call is not made twice.
  run.Frame(1.0 / 60);
  EXPECT_EQ(ends, 1);
}

TEST_F(AnimationTest, TweenSetsRunAsAuthored) {
  // The first tween has no target and so scales the lamp itself. The second waits 0.5 seconds and,
  // without a from, starts where the arm stands.
  Object& lamp = Make(R"({"is": "TweenSet", "tweens": [
      {"property": "scale", "from": 0, "to": 1, "duration": 0.5},
      {"target": "arm", "property": "position.x", "to": 10, "duration": 0.5, "delay": 0.5}]})");
  TweenSet& set = *lamp.Get<TweenSet>();
  Object& arm = *lamp.Find("Arm");
  set.Complete();
  EXPECT_EQ(arm.LocalPosition().x, 10);
  // Puts both parts back at once, also the one whose delay has yet to pass.
  set.Restart();
  EXPECT_EQ(lamp.LocalScale().x, 0);
  EXPECT_EQ(arm.LocalPosition().x, 0);
  Pass(0.5f);
  EXPECT_EQ(lamp.LocalScale().x, 1);
  EXPECT_NEAR(arm.LocalPosition().x, 0, 1e-3f);
  Pass(0.5f);
  EXPECT_EQ(arm.LocalPosition().x, 10);
  EXPECT_FALSE(set.IsPlaying());
  // Goes back to the beginning and stays there until Play.
  set.Rewind();
  Pass(1);
  EXPECT_EQ(arm.LocalPosition().x, 0);
  set.Play();
  Pass(1);
  EXPECT_EQ(arm.LocalPosition().x, 10);
}

}  // namespace Vexo
