/*
 * Registers Animator, ClipPlayer and TweenSet in one call, so that callers need not include their
 * headers.
 */
#include "platform/motion/motion_components.h"

#include "platform/motion/animator.h"
#include "platform/motion/clip_player.h"
#include "platform/motion/tween_set.h"

namespace Vexo {

void RegisterMotionComponents() {
  RegisterComponent<Animator>();
  RegisterComponent<ClipPlayer>();
  RegisterComponent<TweenSet>();
}

}  // namespace Vexo
