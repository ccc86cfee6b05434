/*
 * Plays a generated hum through the real loudspeaker, with the audio library writing to a wave
 * file, and reads that file back. The recording must be loud while the sound is listed and silent
 * at its end, after an empty list has been played.
 */
#include "platform/sdl/loudspeaker.h"

#include <gtest/gtest.h>
#include <stdlib.h>

#include <chrono>
#include <cmath>
#include <thread>

#include "platform/device/files.h"
#include "platform/device/temporary_folder.h"

namespace Vexo {

using namespace std::chrono_literals;
using namespace std::string_literals;

static std::shared_ptr<const SoundClip> Recording(std::string bytes) {
  return std::make_shared<const SoundClip>(std::make_shared<const std::string>(std::move(bytes)),
                                           "recording");
}

// A WAV file with a deep hum, a second long.
static std::shared_ptr<const SoundClip> Hum() {
  // The s suffix keeps the zero bytes, at which a plain C string would end.
  std::string bytes =
      "RIFF\xAC\x58\x01\0WAVEfmt \x10\0\0\0\x01\0\x01\0\x44\xAC\0\0\x88\x58\x01\0\x02\0\x10\0"s
      "data\x88\x58\x01\0"s;
  for (int i = 0; i < 44100; i++) {
    // Swings up to 8000. At the gain of 0.5 used below about 4000 remain, well over the 2000 that
    // the test asks for.
    const auto sample = static_cast<std::int16_t>(8000 * std::sin(i * 0.02));
    bytes.append(reinterpret_cast<const char*>(&sample), sizeof sample);
  }
  return Recording(std::move(bytes));
}

// Here the loudspeaker writes into a file, as fast as it would play.
TEST(Loudspeaker, PlaysWhatIsListedAndNothingElse) {
  const TemporaryFolder folder;
  WriteFile(folder / "alsoft.conf",
            "drivers=wave\nsample-type=int16\n[wave]\nfile=" + (folder / "heard.wav").string() + "\n");
  // Has to be set before the loudspeaker is made, or the sound would go to another output.
  setenv("ALSOFT_CONF", (folder / "alsoft.conf").c_str(), 1);
  {
    Loudspeaker loudspeaker;
    loudspeaker.Play({{.id = 1, .clip = Hum(), .gain = 0.5f, .pitch = 1, .loop = true}});
    std::this_thread::sleep_for(300ms);
    // The hum loops and would not end by itself; it stops because its id is no longer listed.
    loudspeaker.Play({});
    std::this_thread::sleep_for(300ms);
  }
  // Read only after the block above has destroyed the loudspeaker, so that the recording is
  // finished.
  const std::shared_ptr<const SoundClip> heard = Recording(ReadFile(folder / "heard.wav").value());
  std::vector<std::int16_t> samples(heard->Frames() * heard->Channels());
  samples.resize(SoundReader(heard).Read(samples));
  ASSERT_GT(heard->Length(), 0.4f);
  EXPECT_GT(*std::max_element(samples.begin(), samples.end()), 2000);
  EXPECT_LT(*std::max_element(samples.end() - 4410, samples.end()), 20);
}

}  // namespace Vexo
