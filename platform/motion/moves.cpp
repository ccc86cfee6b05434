/*
 * Builds tweens for an object's position, scale and angles, and for a material's numbers. Most
 * hand a getter, a setter and an end value to ChangeTo, which handles a null target and ties the
 * tween to the object; AxisTo narrows this to one coordinate. TurnBy, the punch and the shakes add
 * an offset to a starting value instead, so they check and tie the target themselves. Swing lets
 * several such offsets act on one value together.
 */
#include "platform/motion/moves.h"

#include "platform/draw/material.h"

namespace Vexo {

// Tweens one coordinate of a vector, and leaves the others to whoever else changes them.
template <class Vector, class Get, class Set>
static Tween AxisTo(Object* object, Get get, Set set, float Vector::*axis, float end, float duration) {
  return ChangeTo(
      object, [get, axis](Object* target) { return std::invoke(get, target).*axis; },
      [get, set, axis](Object* target, float value) {
        // Read anew at each step, so that SlideXTo and SlideYTo can run on the same object at
        // once.
        Vector whole = std::invoke(get, target);
        whole.*axis = value;
        std::invoke(set, target, whole);
      },
      end, duration);
}

Tween MoveTo(TweenTarget target, Vec3 position, float duration) {
  return ChangeTo(target.object, &Object::WorldPosition, &Object::SetWorldPosition, position, duration);
}

Tween MoveXTo(TweenTarget target, float x, float duration) {
  return AxisTo(target.object, &Object::WorldPosition, &Object::SetWorldPosition, &Vec3::x, x, duration);
}

Tween MoveYTo(TweenTarget target, float y, float duration) {
  return AxisTo(target.object, &Object::WorldPosition, &Object::SetWorldPosition, &Vec3::y, y, duration);
}

Tween MoveLocalTo(TweenTarget target, Vec3 position, float duration) {
  return ChangeTo(target.object, &Object::LocalPosition, &Object::SetLocalPosition, position, duration);
}

Tween MoveLocalXTo(TweenTarget target, float x, float duration) {
  return AxisTo(target.object, &Object::LocalPosition, &Object::SetLocalPosition, &Vec3::x, x, duration);
}

Tween MoveLocalYTo(TweenTarget target, float y, float duration) {
  return AxisTo(target.object, &Object::LocalPosition, &Object::SetLocalPosition, &Vec3::y, y, duration);
}

Tween SlideTo(TweenTarget target, Vec2 anchoredPosition, float duration) {
  return ChangeTo(target.object, &Object::AnchoredPosition, &Object::SetAnchoredPosition, anchoredPosition,
                  duration);
}

Tween SlideXTo(TweenTarget target, float x, float duration) {
  return AxisTo(target.object, &Object::AnchoredPosition, &Object::SetAnchoredPosition, &Vec2::x, x,
                duration);
}

Tween SlideYTo(TweenTarget target, float y, float duration) {
  return AxisTo(target.object, &Object::AnchoredPosition, &Object::SetAnchoredPosition, &Vec2::y, y,
                duration);
}

// Swing takes its setter as a plain function pointer, which a member function cannot be.
static void SetScale(Object* object, Vec3 scale) { object->SetLocalScale(scale); }

Tween ScaleTo(TweenTarget target, float scale, float duration) {
  return ScaleTo(target, {scale, scale, scale}, duration);
}

Tween ScaleTo(TweenTarget target, Vec3 scale, float duration) {
  return ChangeTo(target.object, &Object::LocalScale, &SetScale, scale, duration);
}

static float AngleOf(Object* object) { return object->LocalAngles().z; }

static void SetAngle(Object* object, float degrees) {
  Vec3 angles = object->LocalAngles();
  angles.z = degrees;
  object->SetLocalAngles(angles);
}

Tween NumberTo(std::shared_ptr<Material> material, std::string key, float value, float duration) {
  // No object ends this tween. The lambdas share ownership of the material, which therefore lives
  // as long as they do; it must not be null.
  const auto get = [material, key] { return material->Number(key); };
  return TweenTo(
      get, [material, key](float now) { material->numbers[key] = now; }, value, duration);
}

// From 350 to 10 degrees the difference is 20, so the tween counts from -10 up to 10 and does not
// turn back through 340 degrees.
Tween TurnTo(TweenTarget target, float degrees, float duration) {
  // Begins at the same angle, but counted so that the end is less than half a turn away.
  const auto get = [degrees](Object* object) { return degrees - DeltaAngle(AngleOf(object), degrees); };
  return ChangeTo(target.object, get, &SetAngle, degrees, duration);
}

Tween TurnBy(TweenTarget target, float degrees, float duration) {
  if (!target) return {};
  return TweenWay(duration,
                  [object = target.object, degrees, from = std::optional<float>()](float way) mutable {
                    // The start is taken at the first step, not when the tween is built, so that
                    // in a sequence it includes what earlier tweens did. From 30, a turn by 90 is
                    // at 75 when halfway.
                    if (!from) from = AngleOf(object);
                    SetAngle(object, *from + degrees * way);
                  })
      .On(target.object);
}

// Swings around where the object is, and comes along when something else moves it meanwhile: another swing,
// too.
class Swing {
 public:
  Swing(Object* object, Vec3 (Object::*get)() const, void (*set)(Object*, Vec3))
      : object(object), get(get), set(set) {}

  void operator()(Vec3 offset) {
    const Vec3 now = (object->*get)();
    // A value other than the one last shown means that something else has changed it, so the
    // resting value is worked out again without this swing's own offset. With rest 10 and offset 2
    // it showed 12; if it now finds 15, rest becomes 13, and a next offset of 1 shows 14. The
    // tolerance ignores rounding.
    if (!rest || (now - shown).Length() > 0.001f) rest = now - last;
    last = offset;
    shown = *rest + offset;
    set(object, shown);
  }

 private:
  // A bare pointer, so each tween that uses a Swing must be tied to the object with On, which
  // kills it when the object is destroyed.
  Object* object;
  Vec3 (Object::*get)() const;
  void (*set)(Object*, Vec3);
  std::optional<Vec3> rest;
  // The offset and the whole value of the latest call, by which the next call recognises a change
  // from elsewhere.
  Vec3 last, shown;
};

Tween PunchScale(TweenTarget target, float amount, float duration, int vibrato, float elasticity) {
  if (!target) return {};
  const Swing swing(target.object, &Object::LocalScale, &SetScale);
  return Punch({amount, amount, amount}, duration, vibrato, elasticity, swing).On(target.object);
}

Tween ShakePosition(TweenTarget target, Vec3 strength, float duration, ShakeStyle style) {
  if (!target) return {};
  const Swing swing(target.object, &Object::LocalPosition,
                    [](Object* object, Vec3 position) { object->SetLocalPosition(position); });
  return Shake(strength, duration, style, swing).On(target.object);
}

Tween ShakeAngles(TweenTarget target, Vec3 strength, float duration, ShakeStyle style) {
  if (!target) return {};
  const Swing swing(target.object, &Object::LocalAngles,
                    [](Object* object, Vec3 angles) { object->SetLocalAngles(angles); });
  return Shake(strength, duration, style, swing).On(target.object);
}

}  // namespace Vexo
