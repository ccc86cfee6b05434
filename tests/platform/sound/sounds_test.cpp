/*
 * Follows a sound from its source to the voices that a loudspeaker would play. Sources need no
 * device: frames of the run alone decide when a clip is over, so silent clips of a known length
 * are enough. Voices give the loudness after volume and mixer.
 */
#include "platform/sound/sounds.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "platform/device/files.h"
#include "platform/device/temporary_folder.h"
#include "platform/headless/headless.h"
#include "platform/scene/scenes.h"

namespace Vexo {

static Asset<SoundClip> Silence(float seconds) {
  return {std::make_shared<const SoundClip>(seconds), "silence"};
}

class SoundsTest : public testing::Test {
 protected:
  void Pass(float seconds) {
    // Rounds to whole frames, so 0.05 seconds are exactly 3 and no rounding error drops one.
    for (int i = 0; i < std::lround(seconds * 60); i++) run.Frame(1.0 / 60);
  }

  // Has to stand before the two below, because members are built in this order and sounds is taken
  // from it.
  Vexo::Run run;
  Sounds& sounds = run.Get<Sounds>();
  SoundSource& source = MakeObject("Source").Add<SoundSource>();
};

TEST(SoundClips, ADamagedOneCountsAsMissing) {
  const TemporaryFolder folder;
  // Only the first four bytes of an Ogg file: it looks like one but holds no sound.
  WriteFile(folder / "sounds/torn.ogg", "OggS");
  Content content(folder.Path());
  const Vexo::Run run;
  EXPECT_FALSE(content.Get<SoundClip>("torn"));
}

// Jobs and waits of the game go by this, also where nothing is to be heard.
TEST_F(SoundsTest, LastAsLongAsTheirClipAtTheirPitch) {
  source.SetClip(Silence(1));
  for (const float pitch : {1.0f, 2.0f, 0.5f}) {
    source.SetPitch(pitch);
    source.Play();
    // At a pitch of 2 the clip lasts half a second: it still plays after 27 frames and is over
    // after 30.
    Pass(1 / pitch - 0.05f);
    EXPECT_TRUE(source.IsPlaying()) << pitch;
    Pass(0.05f);
    EXPECT_FALSE(source.IsPlaying()) << pitch;
  }
  source.SetLoops(true);
  source.Play();
  Pass(10);
  EXPECT_TRUE(source.IsPlaying());
  source.Owner().SetActive(false);
  EXPECT_FALSE(source.IsPlaying());
}

TEST_F(SoundsTest, LoudspeakersHearOfEveryVoice) {
  EXPECT_TRUE(sounds.Voices().empty());
  source.SetClip(Silence(1));
  source.SetGroup(MixerGroup::Sfx);
  source.SetVolume(0.5f);
  source.Play();
  ASSERT_EQ(sounds.Voices().size(), 1u);
  const std::uint64_t first = sounds.Voices()[0].id;
  sounds.mixer.Set("SfxVolume", -20);
  // -20 decibels are a factor of 0.1, which makes 0.05 of the volume 0.5.
  EXPECT_NEAR(sounds.Voices()[0].gain, 0.05f, 1e-5f);
  sounds.mixer.Set("SfxVolume", -80);
  // -80 counts as fully silent; as a plain factor it would leave 0.00005.
  EXPECT_EQ(sounds.Voices()[0].gain, 0);

  source.Play();  // from the beginning
  ASSERT_EQ(sounds.Voices().size(), 1u);
  // A new id tells a sound that starts over from one that plays on, though there is still a single
  // voice.
  EXPECT_NE(sounds.Voices()[0].id, first);
  Destroy(source.Owner());
  EXPECT_TRUE(sounds.Voices().empty());
}

TEST(SoundsOfTheGame, AreNotedWithoutALoudspeaker) {
  Headless app;
  SoundSource& source = MakeObject("Source").Add<SoundSource>();
  for (const char* address : {"effects/recordings/Swap", "effects/recordings/Match"}) {
    source.SetClip(app.content.Get<SoundClip>(address));
    source.Play();
    app.Run(1);
  }
  EXPECT_THAT(app.sounds, testing::ElementsAre("effects/recordings/Swap", "effects/recordings/Match"));
}

}  // namespace Vexo
