/*
 * Starts, pauses and stops a group of tweens on properties of scene objects. The first run looks
 * up the properties and notes their start values in a list parallel to the authored tweens; later
 * runs reuse that list, so repeating does not drift. The other methods act on the handles that
 * Begin made last.
 */
#include "platform/motion/tween_set.h"

#include <algorithm>

#include "platform/base/log.h"

namespace Vexo {

void AuthoredTween::Fields(FieldVisitor& f) {
  f.Each(NAMED(target, property, from, to, duration, delay, ease, curve, loops, loop));
}

void TweenSet::Fields(FieldVisitor& f) { f.Each(NAMED(tweens, playsByItself)); }

void TweenSet::Enabled() {
  if (playsByItself) Restart();
}

void TweenSet::Disabled() {
  if (playsByItself) Kill();
}

void TweenSet::Destroyed() { Kill(); }

void TweenSet::NoteStarts() {
  for (const AuthoredTween& tween : tweens) {
    Object& target = tween.target ? *tween.target : Owner();
    Property property = FindProperty(target, tween.property);
    if (!property) LogWarning(Owner().Path() + ": " + target.Path() + " has no " + tween.property);
    const float value = tween.from ? *tween.from : property ? property.get() : 0;
    // Pushed even without a property, because Begin pairs starts[i] with tweens[i].
    starts.push_back({std::move(property), value});
  }
}

void TweenSet::Begin() {
  if (starts.empty()) NoteStarts();
  running.clear();
  for (std::size_t i = 0; i < tweens.size(); i++) {
    const AuthoredTween& tween = tweens[i];
    const auto& [property, from] = starts[i];
    if (!property) continue;
    // Set at once, so that a delayed tween shows its start value while it waits.
    property.set(from);
    const Tween made = TweenBetween(from, tween.to, tween.duration, property.set);
    made.Delay(tween.delay).Loops(tween.loops, tween.loop).Ease(tween.ease).On(property.owner);
    if (tween.curve) made.Ease(*tween.curve);
    running.push_back(made);
  }
}

void TweenSet::Play() {
  // Also true for an empty list, so the first Play begins.
  if (std::none_of(running.begin(), running.end(), [](const Tween& tween) { return tween.Active(); }))
    Begin();
  for (const Tween& tween : running) tween.Resume();
}

void TweenSet::Restart() {
  // Begin clears the handles, so the old tweens must be killed while they can still be reached.
  Kill();
  Begin();
}

void TweenSet::Complete() {
  if (starts.empty()) Begin();
  for (const Tween& tween : running) tween.Complete();
}

void TweenSet::Rewind() {
  Restart();
  for (const Tween& tween : running) tween.Pause();
}

void TweenSet::Kill() {
  for (const Tween& tween : running) tween.Kill();
}

bool TweenSet::IsPlaying() const {
  return std::any_of(running.begin(), running.end(), [](const Tween& tween) { return tween.Playing(); });
}

}  // namespace Vexo
