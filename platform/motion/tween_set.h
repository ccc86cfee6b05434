#pragma once

#include "platform/motion/property.h"
#include "platform/motion/tween.h"
#include "platform/scene/component.h"

namespace Vexo::Platform {

// Tweens that were authored with an object: {"property": "scale", "from": 0, "to": 1, "duration": 0.2,
// "ease": "OutBack"}.
struct AuthoredTween {
  Handle<Object> target;      // the object itself when none is named
  std::string property;       // see property.h
  std::optional<float> from;  // where the property stands before the set runs for the first time
  float to = 0;
  float duration = 0.3f, delay = 0;
  Ease ease = Ease::OutQuad;
  std::optional<Curve> curve;  // instead of the ease
  int loops = 1;
  Loop loop = Loop::Restart;

  void Fields(FieldVisitor& f);
};

class TweenSet final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  // Goes on where it was stopped, or begins.
  void Play();
  // From the start, with its delays.
  void Restart();
  // Jumps to the end, also when it has never run.
  void Complete();
  // To the start, and stands there.
  void Rewind();
  void Kill();
  bool IsPlaying() const;

 private:
  void Enabled() override;
  void Disabled() override;
  void Destroyed() override;
  void NoteStarts();
  void Begin();

  std::vector<AuthoredTween> tweens;
  bool playsByItself = false;  // whenever it is enabled

  struct Start {
    Property property;
    float value = 0;
  };
  std::vector<Start> starts;  // of each tween, noted when the set first runs
  std::vector<Tween> running;
};

}  // namespace Vexo::Platform
