#pragma once

#include <vector>

#include "platform/scene/component.h"

namespace Vexo::Platform {

// A component that plays something by itself. Its turn comes after the tweens, in the order of enabling;
// while it is disabled it stands still.
class Animated : public Component {
 protected:
  virtual void Animate(float seconds) = 0;
  // Subclasses call these.
  void Enabled() override;
  void Disabled() override;

 private:
  friend class Animations;
};

class Animations {
 public:
  explicit Animations(Run& run);

 private:
  friend class Animated;

  void Step(float seconds);

  std::vector<Animated*> running;  // gaps are null
};

}  // namespace Vexo::Platform
