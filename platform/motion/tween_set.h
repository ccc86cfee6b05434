#pragma once

#include "platform/motion/property.h"
#include "platform/motion/tween.h"
#include "platform/scene/component.h"

namespace Vexo {

// A TweenSet is a component that plays tweens which are authored in its document.

// One tween of a set, such as {"property": "scale", "from": 0, "to": 1, "duration": 0.2, "ease": "OutBack"}.
struct AuthoredTween {
  Handle<Object> target;      // the object itself when none is named
  std::string property;       // see property.h
  std::optional<float> from;  // default: the property's value before the set first runs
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

  // Starts the tweens, or resumes them where they were stopped.
  void Play();
  // Plays from the start, including the delays.
  void Restart();
  // Jumps to the end, even if the set has never run.
  void Complete();
  // Goes back to the start and stops there.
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
  bool playsByItself = false;  // plays whenever it is enabled

  struct Start {
    Property property;
    float value = 0;
  };
  std::vector<Start> starts;  // of each tween, noted when the set first runs
  std::vector<Tween> running;
};

}  // namespace Vexo
