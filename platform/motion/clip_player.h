#pragma once

#include "platform/motion/animated.h"
#include "platform/motion/clip.h"

namespace Vexo {

// Plays clips on its object, one at a time. By default it plays the first clip in its list.
class ClipPlayer final : public Animated {
 public:
  void Fields(FieldVisitor& f) override;

  void Play();
  // Plays the clip whose address ends with this name. An unknown name logs a warning.
  void Play(std::string_view name);
  void Stop() { playing = false; }
  bool IsPlaying() const { return playing; }

  float Speed() const { return speed; }
  void SetSpeed(float newSpeed) { speed = newSpeed; }
  // Returns the length of the first clip in seconds, or 0 when there is none.
  float Length() const { return clips.empty() || !clips[0] ? 0 : clips[0]->length; }

 private:
  void Enabled() override;
  void Animate(float seconds) override;
  void Begin(const Asset<Clip>& clip);

  std::vector<Asset<Clip>> clips;
  bool playsByItself = true;  // plays whenever it is enabled
  bool loop = false;
  float speed = 1;

  RunningClip present;
  bool playing = false;
};

}  // namespace Vexo
