#pragma once

#include <vector>

#include "platform/scene/component.h"

namespace Vexo {

// The base of components that play an animation by themselves. They are updated after the tweens, in the
// order in which they were enabled. A disabled one stands still.
class Animated : public Component {
 protected:
  virtual void Animate(float seconds) = 0;
  // A subclass that overrides these must call them.
  void Enabled() override;
  void Disabled() override;

 private:
  friend class Animations;
};

// Updates all Animated components of a run once per frame.
class Animations {
 public:
  explicit Animations(Run& run);

 private:
  friend class Animated;

  void Step(float seconds);

  std::vector<Animated*> running;  // removed entries are null
};

}  // namespace Vexo
