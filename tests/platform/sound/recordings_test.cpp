/*
 * Decodes each authored recording of the game and measures it for silence, clipping, shrillness,
 * clicks and seams. The libraries lead to sounds and the sounds to clips; Heard turns a clip into
 * plain samples and offers the measurements that the limits are set against.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "platform/application.h"
#include "platform/content/content.h"
#include "platform/sound/sound_clip.h"

namespace Vexo {

struct AuthoredSound {
  bool loop = false;
  std::vector<Asset<SoundClip>> clips;
  void Fields(FieldVisitor& f) {
    f("Loop", loop);
    f("Clips", clips);
  }
};

struct AuthoredLibrary {
  std::vector<Asset<AuthoredSound>> sounds;
  // The key in the authored file is "Clips" here as well, though the entries are sounds.
  void Fields(FieldVisitor& f) { f("Clips", sounds); }
};

struct Heard {
  std::vector<float> samples;  // from -1 to 1, of the left side
  int rate;
  float peak = 0;

  explicit Heard(const std::shared_ptr<const SoundClip>& clip) : rate(clip->Rate()) {
    // There is room for one frame more than the clip claims, so that a longer one is noticed too.
    // The resize then cuts the buffer to what was really read.
    std::vector<std::int16_t> all((clip->Frames() + 1) * clip->Channels());
    all.resize(SoundReader(clip).Read(all));
    EXPECT_EQ(std::ssize(all), clip->Frames() * clip->Channels()) << "is not as long as it says";
    for (std::size_t i = 0; i < all.size(); i += clip->Channels()) samples.push_back(all[i] / 32768.0f);
    peak = Loudest(0, 1000);
  }
  float Loudest(float from, float to) const {
    float loudest = 0;
    for (auto i = static_cast<std::size_t>(from * rate); i < samples.size() && i < to * rate; i++)
      loudest = std::max(loudest, std::abs(samples[i]));
    return loudest;
  }
  float LargestStep() const {
    float step = 0;
    for (std::size_t i = 1; i < samples.size(); i++)
      step = std::max(step, std::abs(samples[i] - samples[i - 1]));
    return step;
  }
  // The pitch that most of what is heard lies around.
  float Brightness() const {
    // For a pure tone the root of steps over power is about 2 pi times pitch over rate. At a rate
    // of 44100, a tone of 1000 Hz gives about 0.142, and times 44100 / 6.283 that is 1000 again.
    double steps = 0, power = 0;
    for (std::size_t i = 1; i < samples.size(); i++) {
      steps += std::pow(samples[i] - samples[i - 1], 2);
      power += std::pow(samples[i], 2);
    }
    return static_cast<float>(std::sqrt(steps / power) * rate / 6.283);
  }
};

// Nobody listens to all of them after a change, so the faults that an ear would find at once are looked for
// here.
TEST(Recordings, AreSoftAndClean) {
  Content content(ContentBesideProgram());
  int count = 0;
  for (const char* address : {"effects", "interface", "music", "waltz_music"}) {
    const Asset<AuthoredLibrary> library = content.Get<AuthoredLibrary>(address);
    for (const Asset<AuthoredSound>& event : library->sounds) {
      SCOPED_TRACE(event.Address());
      ASSERT_EQ(event->clips.size(), 1u);
      const Heard sound(event->clips[0].Pointer());
      count++;
      EXPECT_GT(sound.peak, 0.03f) << "is silent";
      EXPECT_LT(sound.peak, 0.99f) << "is cut off";
      EXPECT_LT(sound.Brightness(), 4000) << "is shrill";
      if (event->loop) {
        // When a loop starts over, the last sample is followed by the first. That jump goes
        // unnoticed if it is no larger than one inside the sound.
        EXPECT_LE(std::abs(sound.samples.front() - sound.samples.back()), sound.LargestStep())
            << "has a seam";
      } else {
        EXPECT_LT(sound.Loudest(0, 0.001f), sound.peak * 0.3f) << "begins with a click";
        EXPECT_LT(std::abs(sound.samples.back()), sound.peak * 0.02f) << "ends with a click";
      }
    }
  }
  // Without this, empty libraries would pass, as the loops would have nothing to check.
  EXPECT_GT(count, 100);
}

}  // namespace Vexo
