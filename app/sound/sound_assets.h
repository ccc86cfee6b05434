#pragma once

#include <vector>

#include "platform/sound/sounds.h"

namespace Vexo::Pimlo {

// A SoundEvent is an authored sound: its recordings and how they are played. A SoundLibrary lists events.

struct RangedFloat {
  float minValue = 1, maxValue = 1;
  void Fields(FieldVisitor& f);
};

// The game asks for a sound event by the name of its file. Times are in seconds.
struct SoundEvent {
  MixerGroup mixerGroup = MixerGroup::Master;
  bool loop = false;
  std::vector<Asset<SoundClip>> clips;  // one is chosen at random
  RangedFloat volume, pitch;
  float pitchOffset = 0.3f;  // added for each step of a cascade
  float maxPitchOffset = 3;
  float delay = 0;
  float fadeIn = 0, fadeOut = 0;
  float spacing = 0;  // shortest time between two plays
  std::vector<Asset<SoundEvent>> playOnStart, playOnComplete;

  void Fields(FieldVisitor& f);
};

struct SoundLibrary {
  std::vector<Asset<SoundEvent>> clips;
  void Fields(FieldVisitor& f);
};

}  // namespace Vexo::Pimlo
