/*
 * Keeps the run's list of enabled components and, at the animators stage, passes the frame's time
 * to those still enabled.
 */
#include "platform/motion/animated.h"

#include <algorithm>

#include "platform/async/guard.h"
#include "platform/async/run.h"

namespace Vexo {

void Animated::Enabled() { Run::Current().Get<Animations>().running.push_back(this); }

void Animated::Disabled() {
  std::vector<Animated*>& running = Run::Current().Get<Animations>().running;
  // Blanks the entry without erasing it, since Step may be looping over the list and relies on its
  // indices.
  std::replace(running.begin(), running.end(), this, static_cast<Animated*>(nullptr));
}

Animations::Animations(Run& run) {
  run.On(Stage::Animators, [this, &run] { Step(run.Delta()); });
}

void Animations::Step(float seconds) {
  std::erase(running, nullptr);
  const std::size_t count = running.size();  // who is enabled meanwhile begins with the next frame
  for (std::size_t i = 0; i < count; i++)
    if (running[i]) Guard([&] { running[i]->Animate(seconds); });
}

}  // namespace Vexo
