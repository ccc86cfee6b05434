#pragma once

#include "platform/async/task.h"

namespace Vexo {

// Lets a task wait for something that is not a coroutine, such as a server's answer or a tap on a button.
// Only the first call that ends it counts, and all copies share one state. Waiting tasks resume after the
// current stage of the frame, never inside that call. It is safe to end it when nobody waits any more.
template <class T = void>
class Completion {
 public:
  // When the token is cancelled, the completion ends with `Cancelled`.
  explicit Completion(const CancelToken& token = CancelToken()) : task(new TaskResult<T>) {
    task.State()->FailWith(token);
  }

  bool IsOver() const { return task.IsOver(); }

  // The Try functions return false if the completion had already ended.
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

  // Any number of tasks may wait, before or after the end.
  Task<T> Wait() const { return task; }

 private:
  Task<T> task;
};

template <class T>
TaskAwaiter<Task<T>> operator co_await(const Completion<T>& completion) {
  return TaskAwaiter<Task<T>>(completion.Wait());
}

}  // namespace Vexo
