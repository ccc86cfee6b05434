#pragma once

#include <concepts>
#include <coroutine>
#include <cstdint>
#include <exception>
#include <functional>
#include <memory>
#include <optional>
#include <type_traits>
#include <utility>
#include <vector>

#include "platform/async/cancel.h"
#include "platform/base/error.h"

namespace Vexo::Platform {

class AnyTask;

// What has become of a task or a completion, shared by everyone who holds it. A coroutine that is dropped
// while it waits is never resumed; its locals are destroyed.
class TaskState {
 public:
  TaskState() = default;
  TaskState(const TaskState&) = delete;
  TaskState& operator=(const TaskState&) = delete;

  bool IsOver() const { return over; }
  bool Failed() const { return error != nullptr; }
  // Throws the error that ended it, if one did. Whoever calls this has taken note of the error.
  void Check();
  // An error that nobody awaits is then a warning in the log instead of an exception.
  void OnlyWarn() { onlyWarn = true; }

  // The coroutine's side.
  void Begin(std::coroutine_handle<> coroutine) { routine = coroutine; }
  void WaitFor(std::vector<AnyTask> tasks, bool wakeByAny);
  void Resume();
  void Fail(std::exception_ptr reason) { error = std::move(reason); }
  void EndRoutine() noexcept;

  // The side of a completion: waiters go on after the present stage of the frame, or at once.
  void End();
  void EndNow();
  void FailWith(const CancelToken& token);
  // One function, called when it is over, however it ended.
  void OnEnd(std::function<void()> call) { onEnd = std::move(call); }

  void Drop();
  // Lets it run to its end even when everyone who awaited it was dropped.
  void RunOn() { runsOn = true; }
  // Whether it is a coroutine that has no owner yet and is not detached.
  bool CanBeOwned() const { return routine && !runsOn; }

  int Holders() const { return holders; }
  void Hold() { holders++; }
  void Release();

 protected:
  virtual ~TaskState();

 private:
  void MarkOver();

  std::coroutine_handle<> routine;
  std::uint64_t wait = 0;  // what the coroutine is suspended in, 0 while it runs
  std::vector<AnyTask> awaited;
  std::vector<std::uint64_t> waiters;  // the waits that end with this
  std::function<void()> onEnd;
  std::exception_ptr error;
  CancelRegistration cancelling;
  int holders = 0;
  bool over = false;
  bool dropWanted = false;
  bool runsOn = false;
  bool errorSeen = false;
  bool onlyWarn = false;
};

// A task whose result is of no interest: only when it ends, and whether with an error.
class AnyTask {
 public:
  AnyTask() = default;
  explicit AnyTask(TaskState* state) : state(state) {
    if (state) state->Hold();
  }
  AnyTask(const AnyTask& other) : AnyTask(other.state) {}
  AnyTask(AnyTask&& other) noexcept : state(std::exchange(other.state, nullptr)) {}
  AnyTask& operator=(AnyTask other) noexcept {
    std::swap(state, other.state);
    return *this;
  }
  ~AnyTask() {
    if (state) state->Release();
  }

  // Also true for none.
  bool IsOver() const { return !state || state->IsOver(); }
  bool Failed() const { return state && state->Failed(); }
  // Ends the task without letting it go on: at once when it waits, else at its next wait. Whatever it awaits
  // itself ends too, unless somebody else looks at that. Others who await it get `Cancelled`.
  void Drop() {
    if (state) state->Drop();
  }
  // Says that nobody needs to await it.
  void Detach() {
    if (state) state->RunOn();
  }

  TaskState* State() const { return state; }

 protected:
  TaskState* state = nullptr;
};

template <class T>
class TaskResult final : public TaskState {
 public:
  std::optional<T> value;
};
template <>
class TaskResult<void> final : public TaskState {};

template <class T>
class TaskPromise;

// Asynchronous work on the main thread: a coroutine that starts at once, inside the call, and runs to its
// first real wait. Letting go of a Task lets it run on. Several may await the same one.
//
// Take parameters by value: a reference dangles after the first wait. For the same reason a coroutine is
// never a lambda with captures. An error that nobody awaits becomes a line in the log.
template <class T = void>
class [[nodiscard]] Task : public AnyTask {
 public:
  using promise_type = TaskPromise<T>;

  Task() = default;
  explicit Task(TaskResult<T>* result) : AnyTask(result) {}

  // What it came to, or its error. Only once it is over.
  T Take() const& { return Value(!std::copy_constructible<T>); }
  T Take() && { return Value(!std::copy_constructible<T> || (state && state->Holders() == 1)); }

 private:
  T Value(bool away) const {
    if (state) state->Check();
    if constexpr (!std::is_void_v<T>) {
      if (!state) throw Error("There is no task to have a result");
      std::optional<T>& value = static_cast<TaskResult<T>*>(state)->value;
      if constexpr (std::copy_constructible<T>) {
        if (!away) return *value;
      }
      return std::move(*value);
    }
  }
};

// What `co_await` works with.
template <class Awaited>
class TaskAwaiter {
 public:
  explicit TaskAwaiter(Awaited task) : task(std::move(task)) {}

  bool await_ready() const { return task.IsOver(); }
  template <class Promise>
  void await_suspend(std::coroutine_handle<Promise> waiting) {
    waiting.promise().State().WaitFor({task}, true);
  }
  decltype(auto) await_resume() {
    if constexpr (std::same_as<Awaited, AnyTask>) {
      if (task.State()) task.State()->Check();
    } else {
      return std::move(task).Take();
    }
  }

 private:
  Awaited task;
};

template <class T>
TaskAwaiter<Task<T>> operator co_await(Task<T> task) {
  return TaskAwaiter<Task<T>>(std::move(task));
}
inline TaskAwaiter<AnyTask> operator co_await(AnyTask task) { return TaskAwaiter<AnyTask>(std::move(task)); }

template <class T>
class TaskPromiseBase {
 public:
  Task<T> get_return_object() {
    result->Begin(std::coroutine_handle<TaskPromise<T>>::from_promise(static_cast<TaskPromise<T>&>(*this)));
    return Task<T>(result);
  }
  std::suspend_never initial_suspend() const noexcept { return {}; }
  std::suspend_never final_suspend() const noexcept {
    result->EndRoutine();
    return {};
  }
  void unhandled_exception() const { result->Fail(std::current_exception()); }

  TaskState& State() const { return *result; }

 protected:
  TaskResult<T>* result = new TaskResult<T>;
};

template <class T>
class TaskPromise final : public TaskPromiseBase<T> {
 public:
  template <class Value>
  void return_value(Value&& value) const {
    this->result->value.emplace(std::forward<Value>(value));
  }
};
template <>
class TaskPromise<void> final : public TaskPromiseBase<void> {
 public:
  void return_void() const {}
};

// The same task, which now runs to its end even when everyone who awaits it is dropped.
template <class T>
Task<T> Detached(Task<T> task) {
  task.Detach();
  return task;
}

// Runs on by itself and keeps `owner` alive until it ends.
void Start(std::shared_ptr<const void> owner, AnyTask task);

// The index of the first to end. The others run on; their errors are only warnings then. An error of the
// first shows when that one is awaited itself.
Task<std::size_t> WhenAny(std::vector<AnyTask> tasks);
// Ends when all have ended, with the first error in the order given.
Task<> WhenAll(std::vector<AnyTask> tasks);

template <class... Tasks>
requires(std::derived_from<Tasks, AnyTask>&&...) Task<std::size_t> WhenAny(Tasks... tasks) {
  return WhenAny(std::vector<AnyTask>{std::move(tasks)...});
}
template <class... Tasks>
requires(std::derived_from<Tasks, AnyTask>&&...) Task<> WhenAll(Tasks... tasks) {
  return WhenAll(std::vector<AnyTask>{std::move(tasks)...});
}

}  // namespace Vexo::Platform
