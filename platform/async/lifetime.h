#pragma once

#include <functional>
#include <memory>

#include "platform/async/task.h"

namespace Vexo {

// Owns tasks, tweens, listeners and registrations, and ends them all with `End` or when it is destroyed. It
// can be used again after `End`.
//
//   lifetime.Run(Blink());
//   ScaleTo(icon, 1.2f, 0.5f).Loops(endless, Loop::YoYo).On(lifetime);
//   button->clicked.Add(lifetime, [this] { Buy(); });
//   lifeCycleService->Register(lifetime, *this);
//
// Declare it as the last member of its class, so that it ends while the other members still exist.
class Lifetime {
 public:
  Lifetime() = default;
  ~Lifetime() { End(); }
  Lifetime(const Lifetime&) = delete;
  Lifetime& operator=(const Lifetime&) = delete;

  // Owns the task. When the lifetime ends, the task is dropped: its guards run, but the code after its
  // current wait does not. A task that ends its own lifetime continues until its next wait. A task that is
  // detached or has another owner keeps running.
  void Run(AnyTask task);
  // Like `Run`, for a task that is awaited. If the lifetime ends first, the awaiting task gets `Cancelled`.
  template <class T>
  Task<T> Own(Task<T> task) {
    if (task.IsOver()) return task;
    if (!task.State()->CanBeOwned()) task = Follow(std::move(task));
    Run(task);
    return task;
  }

  // The functions are called when the lifetime ends, the last one added first. They are skipped while the run
  // is closing, because nothing is left to restore then.
  void OnEnd(std::function<void()> undo);
  // The token is cancelled when the lifetime next ends.
  CancelToken Token();

  void End();

 private:
  struct Owned;

  template <class T>
  static Task<T> Follow(Task<T> task) {
    co_return co_await std::move(task);
  }
  Owned& Contents();

  std::shared_ptr<Owned> owned;  // null while it owns nothing
};

}  // namespace Vexo
