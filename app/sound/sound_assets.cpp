/*
 * Hands each field of the sound assets to a FieldVisitor together with the name it goes by there.
 */
#include "app/sound/sound_assets.h"

namespace Vexo::Pimlo {

void RangedFloat::Fields(FieldVisitor& f) { f.Each(NAMED(minValue, maxValue)); }

void SoundEvent::Fields(FieldVisitor& f) {
  f("mixerGroup", mixerGroup);
  // The visitor sees `Loop` with a capital, so renaming the member `loop` leaves that name as it
  // is.
  f("Loop", loop);
  f("Clips", clips);
  f("Volume", volume);
  f("Pitch", pitch);
  f("PitchOffset", pitchOffset);
  f("MaxPitchOffset", maxPitchOffset);
  f("Delay", delay);
  f("FadeIn", fadeIn);
  f("FadeOut", fadeOut);
  f("Spacing", spacing);
  f("PlayOnStart", playOnStart);
  f("PlayOnComplete", playOnComplete);
}

void SoundLibrary::Fields(FieldVisitor& f) { f("Clips", clips); }

}  // namespace Vexo::Pimlo
