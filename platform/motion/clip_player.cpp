/*
 * Plays one clip at a time: Play picks it, Begin starts it, and Animate advances it until its end,
 * or endlessly when looping.
 */
#include "platform/motion/clip_player.h"

#include "platform/base/log.h"

namespace Vexo {

void ClipPlayer::Fields(FieldVisitor& f) { f.Each(NAMED(clips, playsByItself, loop, speed)); }

void ClipPlayer::Enabled() {
  Animated::Enabled();
  if (playsByItself) Play();
}

void ClipPlayer::Play() {
  if (!clips.empty()) Begin(clips[0]);
}

void ClipPlayer::Play(std::string_view name) {
  for (const Asset<Clip>& clip : clips)
    if (clip && clip.Name() == name) return Begin(clip);
  LogWarning(Owner().Path() + " has no clip \"" + std::string(name) + "\"");
}

void ClipPlayer::Begin(const Asset<Clip>& clip) {
  present = RunningClip(Owner(), clip, loop);
  playing = true;
}

void ClipPlayer::Animate(float seconds) {
  if (!playing) return;
  // Set before the events are sent, so that a receiver's Play or Stop prevails.
  playing = !present.Move(seconds * speed) || loop;
  present.CallEvents();
}

}  // namespace Vexo
