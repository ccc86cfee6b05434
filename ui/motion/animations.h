#pragma once

#include <functional>

#include "platform/canvas/image.h"
#include "platform/motion/clip.h"
#include "platform/motion/moves.h"

namespace Vexo::Pimlo {

// The movements that all screens share, so that they move alike. Each is a tween to be awaited or put into a
// sequence, and none for an object that is missing.

// Pops up from nothing, a little too large at first. It is gone from the moment of the call.
Platform::Tween DoShow(Platform::TweenTarget target, float duration);
Platform::Tween DoHide(Platform::TweenTarget target, float duration);

// Between its place and one `direction` screens away, along the axis that counts most.
Platform::Tween DoMoveIn(Platform::TweenTarget target, Platform::Vec2 direction, float duration);
Platform::Tween DoMoveOut(Platform::TweenTarget target, Platform::Vec2 direction, float duration);
// One panel pushes the other off the screen.
Platform::Tween DoSwap(Platform::TweenTarget oldPanel, Platform::TweenTarget newPanel,
                       Platform::Vec2 direction, float duration, Platform::Ease ease);

// In 0.3 s in, in 0.2 s out.
Platform::Tween DOFade(const Platform::Handle<Platform::Group>& group, bool isVisible);

// Follows an end that may move, and swings aside on its way by up to `variation`.
Platform::Tween DOMoveX(Platform::TweenTarget target, std::function<float()> endValueGetter, float duration,
                        float variation);
Platform::Tween DOMoveY(Platform::TweenTarget target, std::function<float()> endValueGetter, float duration);

// Shows the pictures in turn, 12 in a second, again and again.
Platform::Tween DoFlipBook(const Platform::Handle<Platform::Image>& image,
                           const std::vector<Platform::Asset<Platform::Sprite>>& pictures);

// A clip over a given time; a negative one means the clip's own.
Platform::Tween DoPlayAnimation(Platform::TweenTarget target, Platform::Asset<Platform::Clip> clip,
                                float duration, bool reverse = false);
// Forwards, and each of the clip's events reaches the object once. Of several at a time the last comes first.
Platform::Tween DoPlayAnimationWithEvents(Platform::TweenTarget target, Platform::Asset<Platform::Clip> clip,
                                          float duration);

}  // namespace Vexo::Pimlo
