#include "platform/sound/sounds.h"

#include <algorithm>
#include <cmath>

#include "platform/async/run.h"
#include "platform/base/error.h"
#include "platform/motion/moves.h"

namespace Vexo {

void Mixer::Set(std::string_view parameter, float decibels) {
  constexpr float silence = -80;
  const float gain = decibels <= silence ? 0 : std::pow(10.0f, decibels / 20);
  if (parameter == "SfxVolume")
    gains[static_cast<std::size_t>(MixerGroup::Sfx)] = gain;
  else if (parameter == "MusicVolume")
    gains[static_cast<std::size_t>(MixerGroup::Music)] = gain;
  else
    throw NotFound("The mixer has no \"" + std::string(parameter) + "\"");
}

void SoundSource::Fields(FieldVisitor& f) { f.Each(NAMED(clip, group, volume, pitch, loop)); }

void SoundSource::SetClip(Asset<SoundClip> newClip) {
  Stop();
  clip = std::move(newClip);
}

void SoundSource::Play() {
  if (!clip || !IsRunning()) return;
  Sounds& sounds = Run::Current().Get<Sounds>();
  const Handle<SoundSource> self(this);
  if (std::find(sounds.sources.begin(), sounds.sources.end(), self) == sounds.sources.end())
    sounds.sources.push_back(self);
  static std::uint64_t plays = 0;  // a loudspeaker outlives the run, and must not take one sound for another
  playing = ++plays;
  time = 0;
}

Tween VolumeTo(SoundSource& source, float volume, float duration) {
  return ChangeTo(source, &SoundSource::Volume, &SoundSource::SetVolume, volume, duration).Ease(Ease::Linear);
}

// At the beginning of a frame, so that what starts within it is still at its beginning when it is first
// heard.
Sounds::Sounds(Run& run) {
  run.On(
      Stage::Outside, [this, &run] { Step(run.Delta()); }, Order::First);
}

void Sounds::Step(double seconds) {
  for (const Handle<SoundSource>& source : sources) {
    if (!source || !source->IsPlaying()) continue;
    source->time += seconds * source->pitch;
    if (source->time < source->clip->Length() - 1e-6) continue;
    if (source->loop && source->clip->Length() > 0)
      source->time = std::fmod(source->time, source->clip->Length());
    else
      source->Stop();
  }
  std::erase_if(sources, [](const Handle<SoundSource>& source) { return !source || !source->IsPlaying(); });
}

const std::vector<Voice>& Sounds::Voices() {
  voices.clear();
  for (const Handle<SoundSource>& source : sources)
    if (source && source->IsPlaying())
      voices.push_back({source->playing, source->clip.Pointer(), source->volume * mixer.Gain(source->group),
                        source->pitch, source->loop});
  return voices;
}

}  // namespace Vexo
