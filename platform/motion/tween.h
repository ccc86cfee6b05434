#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <type_traits>
#include <vector>

#include "platform/async/cancel.h"
#include "platform/async/task.h"
#include "platform/base/curve.h"
#include "platform/scene/handle.h"

namespace Vexo::Platform {

// What a tween does on its next pass: begin anew, go back, or go on by the same way from where it is.
ENUMERATION(Loop, ByName, Restart, YoYo, Add);

inline constexpr int endless = -1;

class Lifetime;
class Motion;
class Run;

// Something that moves, from a start to an end, or a sequence of such movements. It begins by itself in the
// next frame's turn for tweens, and reads only then where its object stands.
//
// This is a handle: copy it, keep it, forget it. Once the movement is over, and on none, every call does
// nothing.
class Tween {
 public:
  Tween() = default;
  explicit Tween(std::shared_ptr<Motion> motion) : motion(std::move(motion)) {}

  // How it moves. Unless told otherwise a tween slows down (OutQuad) and a sequence runs evenly.
  Tween Ease(Platform::Ease ease) const;
  Tween Ease(Curve curve) const;
  Tween Delay(float seconds) const;
  Tween Loops(int passes, Loop loop = Loop::Restart) const;
  // A tween whose callbacks use an object or a component must be tied to it with `.On(this)`: it is then
  // killed when that is destroyed.
  Tween On(Handle<const HandleTarget> newOwner) const;
  // It is also killed when this lifetime ends. Controllers tie their tweens so.
  Tween On(Lifetime& lifetime) const;

  // One function each; a later one takes the place of the earlier.
  Tween OnStart(std::function<void()> call) const;
  Tween OnUpdate(std::function<void()> call) const;
  Tween OnComplete(std::function<void()> call) const;  // it arrived, by itself or by Complete
  Tween OnKill(std::function<void()> call) const;      // it is over, however it ended

  // For what Sequence() made: after everything so far, together with the part added last, or at a moment.
  // An endless part counts one pass. A part is no longer on its own: only the sequence moves it.
  Tween Append(Tween part) const;
  Tween Join(Tween part) const;
  Tween Insert(float at, Tween part) const;
  Tween AppendCall(std::function<void()> call) const;
  Tween InsertCall(double at, std::function<void()> call) const;
  Tween AppendPause(float seconds) const;
  Tween PrependPause(float seconds) const;

  // Jumps to the end; whatever was still to be called is called. An endless one ends with its present pass.
  void Complete() const;
  // Ends it where it is.
  void Kill() const;
  void Pause() const;
  void Resume() const;
  void Restart(bool withDelay = true) const;
  // Back to the start, and paused there.
  void Rewind() const;

  // For its end, however it ends: `co_await tween` does the same. There is nothing to wait for when it
  // doesn't move by itself, nor in an empty sequence. A cancelled token completes the tween and throws
  // `Cancelled`.
  Task<> Wait(CancelToken token = CancelToken()) const;

  bool Active() const;   // not over yet
  bool Playing() const;  // moves by itself: neither over, nor paused, nor part of a sequence

 private:
  Tween InsertPart(double at, std::shared_ptr<Motion> part) const;
  bool IsOnItsOwn() const;

  std::shared_ptr<Motion> motion;
};

inline TaskAwaiter<Task<>> operator co_await(const Tween& tween) { return TaskAwaiter<Task<>>(tween.Wait()); }

Tween Sequence();

// The movement under all others: `move` is told the share of the way, which some eases let leave 0 to 1.
Tween TweenWay(float duration, std::function<void(float way)> move);

// Between two values, met exactly at both ends.
template <class T>
T Between(const T& from, const T& to, float way) {
  return way == 0 ? from : way == 1 ? to : LerpUnclamped(from, to, way);
}

// From what `get` says when the movement begins to `end`.
template <class Get, class Set, class T = std::decay_t<std::invoke_result_t<Get>>>
Tween TweenTo(Get get, Set set, std::type_identity_t<T> end, float duration) {
  return TweenWay(duration, [get, set, end, from = std::optional<T>()](float way) mutable {
    if (!from) from = get();
    set(Between(*from, end, way));
  });
}

template <class T, class Set>
Tween TweenBetween(T from, std::type_identity_t<T> to, float duration, Set set) {
  using Value = std::conditional_t<std::is_arithmetic_v<T>, float, T>;
  return TweenWay(duration,
                  [from = Value(from), to = Value(to), set](float way) { set(Between(from, to, way)); });
}

// All tweens of a run, moved on once a frame in the order in which they were made.
class Tweens {
 public:
  explicit Tweens(Run& run);
  ~Tweens();
  Tweens(const Tweens&) = delete;
  Tweens& operator=(const Tweens&) = delete;

  // Ends all of them without a word; not even who waits for them goes on.
  void Drop();
  std::size_t Count() const;

  Tween Add(std::shared_ptr<Motion> motion);

 private:
  void Step(double seconds);
  void DropOrphans();

  std::vector<std::shared_ptr<Motion>> motions;
};

}  // namespace Vexo::Platform
