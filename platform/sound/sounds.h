#pragma once

#include <array>
#include <string_view>
#include <vector>

#include "platform/content/asset.h"
#include "platform/motion/tween.h"
#include "platform/scene/component.h"
#include "platform/sound/sound_clip.h"

namespace Vexo::Platform {

ENUMERATION(MixerGroup, ByName, Master, Sfx, Music);

// The loudness of whole groups of sounds.
class Mixer {
 public:
  // "SfxVolume" or "MusicVolume", in decibels: 0 leaves sounds as they are, -80 is silence.
  void Set(std::string_view parameter, float decibels);
  // What a sound of the group is multiplied with.
  float Gain(MixerGroup group) const { return gains[static_cast<std::size_t>(group)]; }

 private:
  std::array<float, 3> gains{1, 1, 1};
};

// Plays one sound at a time, for as long as it takes, whether there is a loudspeaker or not. Fades are tweens
// of its volume: see VolumeTo.
class SoundSource final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  const Asset<SoundClip>& Clip() const { return clip; }
  void SetClip(Asset<SoundClip> newClip);  // stops what it plays
  MixerGroup Group() const { return group; }
  void SetGroup(MixerGroup newGroup) { group = newGroup; }
  float Volume() const { return volume; }
  void SetVolume(float newVolume) { volume = newVolume; }
  float Pitch() const { return pitch; }  // 2 is twice as fast, and an octave higher
  void SetPitch(float newPitch) { pitch = newPitch; }
  bool Loops() const { return loop; }
  void SetLoops(bool on) { loop = on; }

  // From the beginning. Nothing without a clip, or while the object is inactive.
  void Play();
  void Stop() { playing = 0; }
  bool IsPlaying() const { return playing != 0; }

 private:
  friend class Sounds;

  void Disabled() override { Stop(); }

  Asset<SoundClip> clip;
  MixerGroup group = MixerGroup::Master;
  float volume = 1, pitch = 1;
  bool loop = false;

  std::uint64_t playing = 0;  // a new number for every play
  double time = 0;            // within the clip, in seconds
};

Tween VolumeTo(SoundSource& source, float volume, float duration);

// One sound as a loudspeaker has to play it.
struct Voice {
  std::uint64_t
      id;  // the same from frame to frame; a sound that begins anew has a higher one, after a restart too
  std::shared_ptr<const SoundClip> clip;
  float gain, pitch;
  bool loop;
};

// All sounds of a run.
class Sounds {
 public:
  explicit Sounds(Run& run);

  Mixer mixer;

  // What is to be heard now. Loudspeakers ask after each frame; what isn't listed any more has ended or was
  // stopped.
  const std::vector<Voice>& Voices();

 private:
  friend class SoundSource;

  void Step(double seconds);

  std::vector<Handle<SoundSource>> sources;  // that play, or did in the last frame
  std::vector<Voice> voices;
};

}  // namespace Vexo::Platform
