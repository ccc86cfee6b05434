#pragma once

#include <functional>

#include "platform/canvas/image.h"
#include "platform/motion/clip.h"
#include "platform/motion/moves.h"

namespace Vexo::Pimlo {

// These are the movements that all screens share, so that they move alike. Each returns a tween to await or
// to put into a sequence. The tween is empty when the target is null.

// Scales the target to 0 at once, and then lets it pop up with a small overshoot.
Tween DoShow(TweenTarget target, float duration);
Tween DoHide(TweenTarget target, float duration);

// These slide the target in from outside the screen, or out of it. It travels in `direction`, which is
// measured in screens; only the larger axis counts.
Tween DoMoveIn(TweenTarget target, Vec2 direction, float duration);
Tween DoMoveOut(TweenTarget target, Vec2 direction, float duration);
// One panel pushes the other off the screen.
Tween DoSwap(TweenTarget oldPanel, TweenTarget newPanel, Vec2 direction, float duration, Ease ease);

// Fades in within 0.3 seconds, or out within 0.2 seconds.
Tween DOFade(const Handle<Group>& group, bool isVisible);

// Moves towards an end that may itself be moving, and swings aside on the way by up to `variation`.
Tween DOMoveX(TweenTarget target, std::function<float()> endValueGetter, float duration, float variation);
Tween DOMoveY(TweenTarget target, std::function<float()> endValueGetter, float duration);

// Shows the pictures in an endless loop, 12 per second.
Tween DoFlipBook(const Handle<Image>& image, const std::vector<Asset<Sprite>>& pictures);

// Plays a clip in the given time. A negative duration means the clip's own length.
Tween DoPlayAnimation(TweenTarget target, Asset<Clip> clip, float duration, bool reverse = false);
// Plays a clip forwards, and sends each of its events to the object once. Events that fall into the same
// frame are sent in reverse order.
Tween DoPlayAnimationWithEvents(TweenTarget target, Asset<Clip> clip, float duration);

}  // namespace Vexo::Pimlo
