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

namespace Vexo {

// What a looping tween does on its next pass: start again, go back, or move on by the same amount.
ENUMERATION(Loop, ByName, Restart, YoYo, Add);

inline constexpr int endless = -1;

class Lifetime;
class Motion;
class Run;

// A Tween moves a value from a start to an end, or plays a sequence of such movements. It starts by itself
// the next time that tweens are updated, and only then reads its start value.
//
// This class is a handle, which may be copied, kept or thrown away. Every call does nothing if the handle is
// empty or the movement is over.
class Tween {
 public:
  Tween() = default;
  explicit Tween(std::shared_ptr<Motion> motion) : motion(std::move(motion)) {}

  // By default a single tween slows down towards its end (OutQuad), and a sequence is linear.
  Tween Ease(Vexo::Ease ease) const;
  Tween Ease(Curve curve) const;
  Tween Delay(float seconds) const;
  Tween Loops(int passes, Loop loop = Loop::Restart) const;
  // A tween whose callbacks use an object or a component must be tied to it with `.On(this)`: it is then
  // killed when that is destroyed.
  Tween On(Handle<const HandleTarget> newOwner) const;
  // The tween is also killed when this lifetime ends. Controllers tie their tweens in this way.
  Tween On(Lifetime& lifetime) const;

  // A tween has one callback of each kind. Setting another one replaces it.
  Tween OnStart(std::function<void()> call) const;
  Tween OnUpdate(std::function<void()> call) const;
  Tween OnComplete(std::function<void()> call) const;  // it reached its end, or Complete was called
  Tween OnKill(std::function<void()> call) const;      // it is over, however it ended

  // These build a Sequence(). Append adds a part after all others, Join starts it together with the part
  // added last, and Insert starts it at a given time. An endless part counts as one pass. From then on only
  // the sequence moves the part.
  Tween Append(Tween part) const;
  Tween Join(Tween part) const;
  Tween Insert(float at, Tween part) const;
  Tween AppendCall(std::function<void()> call) const;
  Tween InsertCall(double at, std::function<void()> call) const;
  Tween AppendPause(float seconds) const;
  Tween PrependPause(float seconds) const;

  // Jumps to the end and calls the remaining callbacks. An endless tween ends with its current pass.
  void Complete() const;
  // Stops the tween where it is.
  void Kill() const;
  void Pause() const;
  void Resume() const;
  void Restart(bool withDelay = true) const;
  // Goes back to the start and pauses there.
  void Rewind() const;

  // Waits until the tween ends, however it ends; `co_await tween` does the same. It returns at once for a
  // tween that is not playing by itself, and for an empty sequence. A cancelled token completes the tween and
  // throws `Cancelled`.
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

// All other tweens are built on this one. `move` receives the fraction of the way, which some eases take
// beyond 0 to 1.
Tween TweenWay(float duration, std::function<void(float way)> move);

// Interpolates between two values, and returns them exactly at 0 and 1.
template <class T>
T Between(const T& from, const T& to, float way) {
  return way == 0 ? from : way == 1 ? to : LerpUnclamped(from, to, way);
}

// Tweens to `end` from the value that `get` returns when the movement begins.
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

// Keeps all tweens of a run, and advances them once per frame in the order in which they were made.
class Tweens {
 public:
  explicit Tweens(Run& run);
  ~Tweens();
  Tweens(const Tweens&) = delete;
  Tweens& operator=(const Tweens&) = delete;

  // Ends all tweens without calling their callbacks or resuming the tasks that wait for them.
  void Drop();
  std::size_t Count() const;

  Tween Add(std::shared_ptr<Motion> motion);

 private:
  void Step(double seconds);
  void DropOrphans();

  std::vector<std::shared_ptr<Motion>> motions;
};

}  // namespace Vexo
