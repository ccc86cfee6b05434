#pragma once

#include "platform/async/task.h"

namespace Vexo::Platform {

// The end of something that is no coroutine: an answer, a tween, a button pressed. Whoever ends it first
// wins. Copies are the same completion. Its waiters go on after the present stage of the frame, never inside
// the call that ends it; it does no harm when they are gone.
template <class T = void>
class Completion {
 public:
  // A cancelled token ends it with `Cancelled`.
  explicit Completion(const CancelToken& token = CancelToken()) : task(new TaskResult<T>) {
    task.State()->FailWith(token);
  }

  bool IsOver() const { return task.IsOver(); }

  // These answer whether it was this call that ended it.
  template <class Value>
  requires(!std::is_void_v<T> && std::constructible_from<T, Value>) bool TrySet(Value&& value) const {
    if (IsOver()) return false;
    static_cast<TaskResult<T>*>(task.State())->value.emplace(std::forward<Value>(value));
    task.State()->End();
    return true;
  }
  bool TrySet() const requires std::is_void_v<T> {
    if (IsOver()) return false;
    task.State()->End();
    return true;
  }
  bool TryFail(std::exception_ptr error) const {
    if (IsOver()) return false;
    task.State()->Fail(std::move(error));
    task.State()->End();
    return true;
  }
  template <std::derived_from<std::exception> Reason>
  bool TryFail(const Reason& error) const {
    return TryFail(std::make_exception_ptr(error));
  }

  // Any number may wait, before or after the end.
  Task<T> Wait() const { return task; }

 private:
  Task<T> task;
};

template <class T>
TaskAwaiter<Task<T>> operator co_await(const Completion<T>& completion) {
  return TaskAwaiter<Task<T>>(completion.Wait());
}

}  // namespace Vexo::Platform
