#pragma once

#include <array>
#include <string_view>
#include <vector>

#include "platform/content/asset.h"
#include "platform/motion/tween.h"
#include "platform/scene/component.h"
#include "platform/sound/sound_clip.h"

namespace Vexo {

// A SoundSource is the component that plays a sound. Sounds collects what all sources play, for the
// loudspeaker, and its Mixer sets the volume of music and effects.

ENUMERATION(MixerGroup, ByName, Master, Sfx, Music);

// The loudness of whole groups of sounds.
class Mixer {
 public:
  // Sets "SfxVolume" or "MusicVolume" in decibels: 0 leaves sounds as they are, and -80 is silence.
  void Set(std::string_view parameter, float decibels);
  // Returns the factor for the volume of the group's sounds.
  float Gain(MixerGroup group) const { return gains[static_cast<std::size_t>(group)]; }

 private:
  std::array<float, 3> gains{1, 1, 1};
};

// Plays one sound at a time. A sound takes its real length even without a loudspeaker. To fade it, use
// VolumeTo.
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

  // Plays the clip from its beginning. It does nothing without a clip, or while the object is inactive.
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
      id;  // constant while the sound plays; every new sound gets a higher one, even after a restart
  std::shared_ptr<const SoundClip> clip;
  float gain, pitch;
  bool loop;
};

// Advances all sounds of a run, and lists them for the loudspeaker.
class Sounds {
 public:
  explicit Sounds(Run& run);

  Mixer mixer;

  // Returns the sounds that play now. The loudspeaker asks after each frame, and stops those that are no
  // longer listed.
  const std::vector<Voice>& Voices();

 private:
  friend class SoundSource;

  void Step(double seconds);

  std::vector<Handle<SoundSource>> sources;  // those that play, or played in the last frame
  std::vector<Voice> voices;
};

}  // namespace Vexo
