#pragma once

#include <functional>

#include "platform/canvas/image.h"
#include "platform/motion/clip.h"
#include "platform/motion/moves.h"

namespace Vexo::Pimlo {

// These are the movements that all screens share, so that they move alike. Each returns a tween to await or
// to put into a sequence. The tween is empty when the target is null.

// Scales the target to 0 at once, and then lets it pop up with a small overshoot.
Platform::Tween DoShow(Platform::TweenTarget target, float duration);
Platform::Tween DoHide(Platform::TweenTarget target, float duration);

// These slide the target in from outside the screen, or out of it. It travels in `direction`, which is
// measured in screens; only the larger axis counts.
Platform::Tween DoMoveIn(Platform::TweenTarget target, Platform::Vec2 direction, float duration);
Platform::Tween DoMoveOut(Platform::TweenTarget target, Platform::Vec2 direction, float duration);
// One panel pushes the other off the screen.
Platform::Tween DoSwap(Platform::TweenTarget oldPanel, Platform::TweenTarget newPanel,
                       Platform::Vec2 direction, float duration, Platform::Ease ease);

// Fades in within 0.3 seconds, or out within 0.2 seconds.
Platform::Tween DOFade(const Platform::Handle<Platform::Group>& group, bool isVisible);

// Moves towards an end that may itself be moving, and swings aside on the way by up to `variation`.
Platform::Tween DOMoveX(Platform::TweenTarget target, std::function<float()> endValueGetter, float duration,
                        float variation);
Platform::Tween DOMoveY(Platform::TweenTarget target, std::function<float()> endValueGetter, float duration);

// Shows the pictures in an endless loop, 12 per second.
Platform::Tween DoFlipBook(const Platform::Handle<Platform::Image>& image,
                           const std::vector<Platform::Asset<Platform::Sprite>>& pictures);

// Plays a clip in the given time. A negative duration means the clip's own length.
Platform::Tween DoPlayAnimation(Platform::TweenTarget target, Platform::Asset<Platform::Clip> clip,
                                float duration, bool reverse = false);
// Plays a clip forwards, and sends each of its events to the object once. Events that fall into the same
// frame are sent in reverse order.
Platform::Tween DoPlayAnimationWithEvents(Platform::TweenTarget target, Platform::Asset<Platform::Clip> clip,
                                          float duration);

}  // namespace Vexo::Pimlo
