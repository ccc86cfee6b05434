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

namespace Vexo {

// Task<T> is the result of a coroutine on the main thread, and `co_await` waits for it. To use tasks, read
// Task, AnyTask and the functions at the end of this file. The other classes are their machinery.

class AnyTask;

// The state of a task or a completion, shared by all who hold it. A coroutine that is dropped while it waits
// is never resumed; its locals are destroyed.
class TaskState {
 public:
  TaskState() = default;
  TaskState(const TaskState&) = delete;
  TaskState& operator=(const TaskState&) = delete;

  bool IsOver() const { return over; }
  bool Failed() const { return error != nullptr; }
  // Throws the error that ended the task, if there is one. The error then counts as seen.
  void Check();
  // Makes an error that nobody awaits a warning in the log instead of an exception.
  void OnlyWarn() { onlyWarn = true; }

  // The coroutine calls these.
  void Begin(std::coroutine_handle<> coroutine) { routine = coroutine; }
  void WaitFor(std::vector<AnyTask> tasks, bool wakeByAny);
  void Resume();
  void Fail(std::exception_ptr reason) { error = std::move(reason); }
  void EndRoutine() noexcept;

  // A completion calls these. Waiters resume after the current stage with `End`, and at once with `EndNow`.
  void End();
  void EndNow();
  void FailWith(const CancelToken& token);
  // Sets the one function that is called when the task is over, however it ended.
  void OnEnd(std::function<void()> call) { onEnd = std::move(call); }

  void Drop();
  // Lets the task run to its end even when everyone who awaited it was dropped.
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
  std::uint64_t wait = 0;  // the id of the coroutine's current wait; 0 while it runs
  std::vector<AnyTask> awaited;
  std::vector<std::uint64_t> waiters;  // the ids of the waits that end when this task ends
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

// A task of any result type. It only tells whether the task has ended, and whether it has failed.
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

  // An empty task counts as over.
  bool IsOver() const { return !state || state->IsOver(); }
  bool Failed() const { return state && state->Failed(); }
  // Stops the task: immediately if it is waiting, otherwise at its next wait. The tasks that it awaits end
  // too, unless somebody else holds them. Tasks that await it get `Cancelled`.
  void Drop() {
    if (state) state->Drop();
  }
  // Lets the task run to its end even if nobody awaits it.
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

// Asynchronous work on the main thread: a coroutine that starts inside the call and runs to its first real
// wait. It keeps running when its Task object is destroyed. Several tasks may await the same one.
//
// Take parameters by value: a reference dangles after the first wait. For the same reason a coroutine is
// never a lambda with captures. An error that nobody awaits becomes a line in the log.
template <class T = void>
class [[nodiscard]] Task : public AnyTask {
 public:
  using promise_type = TaskPromise<T>;

  Task() = default;
  explicit Task(TaskResult<T>* result) : AnyTask(result) {}

  // Returns the result or throws the error. Call it only when the task is over.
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

// The awaiter that `co_await` uses for a task.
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

// Returns the same task, which now runs to its end even when everyone who awaits it is dropped.
template <class T>
Task<T> Detached(Task<T> task) {
  task.Detach();
  return task;
}

// Lets the task run by itself, and keeps `owner` alive until it ends.
void Start(std::shared_ptr<const void> owner, AnyTask task);

// Returns the index of the first task to end; await that task to get its result or error. The others keep
// running, and their errors are only warnings.
Task<std::size_t> WhenAny(std::vector<AnyTask> tasks);
// Ends when all tasks have ended. If some failed, it throws the first error in the order given.
Task<> WhenAll(std::vector<AnyTask> tasks);

template <class... Tasks>
requires(std::derived_from<Tasks, AnyTask>&&...) Task<std::size_t> WhenAny(Tasks... tasks) {
  return WhenAny(std::vector<AnyTask>{std::move(tasks)...});
}
template <class... Tasks>
requires(std::derived_from<Tasks, AnyTask>&&...) Task<> WhenAll(Tasks... tasks) {
  return WhenAll(std::vector<AnyTask>{std::move(tasks)...});
}

}  // namespace Vexo
