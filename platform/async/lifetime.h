#pragma once

#include <functional>
#include <memory>

#include "platform/async/task.h"

namespace Vexo::Platform {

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

  // At the end the task is dropped: its guards run, and nothing after its present wait does. A task that ends
  // its own lifetime goes on until its next wait. A task that is detached or has another owner runs on.
  void Run(AnyTask task);
  // The same for a task that is awaited. Whoever awaits the result gets `Cancelled` at the end.
  template <class T>
  Task<T> Own(Task<T> task) {
    if (task.IsOver()) return task;
    if (!task.State()->CanBeOwned()) task = Follow(std::move(task));
    Run(task);
    return task;
  }

  // The functions are called at the end, the latest first. The closing of the run suppresses them, as there
  // is nothing left to put back then.
  void OnEnd(std::function<void()> undo);
  // The token is cancelled at the next end.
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

}  // namespace Vexo::Platform
