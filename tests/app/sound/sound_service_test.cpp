/*
 * Plays sounds through the service on a headless app and counts the audio sources that are busy.
 * The fixture gives the service its manager first, then a test loads a library and starts sounds
 * by the name of their event. Time passes through Step, which moves the app by a frame and then
 * updates the service with that frame's delta, so delays, spacing and fades are measured in
 * sixtieths of a second.
 */
#include "app/sound/sound_service.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/core/game_settings.h"
#include "platform/headless/headless.h"

namespace Vexo::Pimlo {

using testing::Contains;
using testing::HasSubstr;

class SoundServiceTest : public testing::Test {
 protected:
  SoundServiceTest() {
    container.Bind<GameSettings>();
    service = container.Create<SoundService>();
    manager = &MakeObject("Sound").Add<SoundManager>();
    service->Init(*manager);
  }

  // An event without clips gets one of the given length in seconds; an event that brings its own
  // keeps them, which lets two events share a clip.
  Asset<SoundEvent> Make(const std::string& name, SoundEvent soundEvent, float length = 1) {
    if (soundEvent.clips.empty()) soundEvent.clips = {app.content.Put("clips/" + name, SoundClip(length))};
    return app.content.Put("test/" + name, std::move(soundEvent));
  }
  void Load(std::vector<Asset<SoundEvent>> events) {
    service->LoadLibraries({app.content.Put("library", SoundLibrary{std::move(events)})});
  }
  int Playing() const {
    int count = 0;
    for (const auto& source : manager->audioSources) count += source->IsPlaying();
    return count;
  }
  void Step(int frames = 1) {
    for (int i = 0; i < frames; i++) {
      app.Step();
      service->OnUpdate(Run::Current().Delta());
    }
  }

  Headless app;
  Container& container = Run::Current().Get<Container>();
  std::shared_ptr<SoundService> service;
  SoundManager* manager = nullptr;
};

TEST_F(SoundServiceTest, ADelayedSoundBeginsLateUnlessItIsCancelled) {
  // Both delays last 30 frames, so nothing sounds after 25. By frame 85 the Bell, heard from 0.5 s
  // to 1.5 s, is still playing, and the looping Hum would be too if it had not been cancelled.
  Load({Make("Bell", {.delay = 0.5f}), Make("Hum", {.loop = true, .delay = 0.5f})});
  service->Play("Bell");
  const Id hum = service->PlaySpecial("Hum");
  Step(25);
  service->TryCancelSpecial(hum);
  EXPECT_EQ(Playing(), 0);
  Step(60);
  EXPECT_EQ(Playing(), 1);
  EXPECT_THAT(app.sounds, testing::SizeIs(1));
}

TEST_F(SoundServiceTest, PlaysOnceAFrameAndKeepsItsDistance) {
  Load({Make("Swap", {.spacing = 0.5f})});
  service->Play("Swap");
  service->Play("Swap");
  EXPECT_EQ(Playing(), 1);
  Step(18);  // 0.3 s
  service->Play("Swap");
  EXPECT_EQ(Playing(), 1);
  // 36 frames make 0.6 s, past the spacing of 0.5 s, while the first clip of 1 s still plays
  // beside the new one.
  Step(18);
  service->Play("Swap");
  EXPECT_EQ(Playing(), 2);
  service->Play("Unknown");
  EXPECT_THAT(app.log.Lines(LogKind::Warning), Contains(HasSubstr("No such sound")));
}

TEST_F(SoundServiceTest, RaisesThePitchOfCascades) {
  Load({Make("Match", {})});
  service->PlayCascaded("Match", 4);
  EXPECT_FLOAT_EQ(manager->audioSources[0]->Pitch(), 2.2f);
  Step();
  service->PlayCascaded("Match", 20);
  EXPECT_FLOAT_EQ(manager->audioSources[1]->Pitch(), 4);
}

TEST_F(SoundServiceTest, DropsWhatFindsNoSource) {
  std::vector<Asset<SoundEvent>> events;
  for (int i = 0; i < 21; i++) events.push_back(Make("Sound" + std::to_string(i), {}));
  Load(events);
  for (int i = 0; i < 21; i++) service->Play("Sound" + std::to_string(i));
  EXPECT_EQ(Playing(), 20);
  EXPECT_THAT(app.log.Lines(LogKind::Warning), Contains(HasSubstr("Couldn't Reserve")));
  // 70 frames outlast the clips of one second, so the sources are free again.
  Step(70);
  service->Play("Sound20");
  EXPECT_EQ(Playing(), 1);
}

TEST_F(SoundServiceTest, ChangesTheMusicOnlyForAnotherPiece) {
  const auto waltz = Make("MapMusic", {.loop = true, .fadeOut = 0.5f}, 60);
  // Another name with the same clips counts as the same piece, so one source simply goes on.
  const auto sameWaltz = Make("OtherMap", {.loop = true, .clips = waltz->clips});
  Load({waltz, sameWaltz, Make("ActionMusic", {.loop = true}, 60)});
  service->PlayMusic("MapMusic");
  Step(2);
  service->PlayMusic("OtherMap");
  EXPECT_EQ(Playing(), 1);
  service->PlayMusic("ActionMusic");
  EXPECT_EQ(Playing(), 2);  // the old one fades
  Step(40);
  EXPECT_EQ(Playing(), 1);
  app.errorsAreExpected = true;
  service->Play("ActionMusic");
  EXPECT_EQ(Playing(), 1);
  EXPECT_THAT(app.log.Lines(LogKind::Error), Contains(HasSubstr("Can't start a looping clip")));
}

TEST_F(SoundServiceTest, SpecialsSoundUntilTheirOwnerEndsThem) {
  Load({Make("Coins", {.loop = true, .fadeOut = 0.2f, .playOnComplete = {Make("Clink", {})}})});
  const Id coins = service->PlaySpecial("Coins");
  Step(200);
  EXPECT_TRUE(service->IsSpecialPlaying(coins));
  service->CompleteSpecial(coins);
  // The fading Coins and the new Clink sound together, though the special already counts as ended.
  // The fade takes 12 frames, so 15 frames later Clink is alone.
  EXPECT_EQ(Playing(), 2);
  EXPECT_FALSE(service->IsSpecialPlaying(coins));
  Step(15);
  EXPECT_EQ(Playing(), 1);
  const Id again = service->PlaySpecial("Coins");
  // Cancelling neither fades nor plays the completion sound, so the earlier Clink remains the one
  // busy source.
  service->TryCancelSpecial(again);
  EXPECT_EQ(Playing(), 1);
}

TEST_F(SoundServiceTest, VolumesAreKept) {
  const Mixer& mixer = Run::Current().Get<Sounds>().mixer;
  service->SetNormalizedSfxVolume(0.5f);
  EXPECT_NEAR(mixer.Gain(MixerGroup::Sfx), 0.1f, 0.001f);  // -20 dB
  EXPECT_EQ(mixer.Gain(MixerGroup::Music), 1);
  EXPECT_EQ(container.Create<GameSettings>()->Instance().soundSettings.sfxNormalizedVolume, 0.5f);
}

}  // namespace Vexo::Pimlo
