/*
 * Carries a coroutine from wait to wait. WaitFor registers it with the run and leaves the id of
 * the wait with the awaited tasks; when one of them ends, the id leads back to Resume. Ids are
 * passed rather than pointers, so a late wake-up of a dropped task finds nothing. A state lives
 * until it has neither holders nor a coroutine.
 */
#include "platform/async/task.h"

#include <algorithm>

#include "platform/async/guard.h"
#include "platform/async/run.h"
#include "platform/base/log.h"

namespace Vexo {

void TaskState::Check() {
  if (!error) return;
  errorSeen = true;
  std::rethrow_exception(error);
}

void TaskState::WaitFor(std::vector<AnyTask> tasks, bool wakeByAny) {
  wait = Run::Current().Suspend(*this);
  // WhenAny leaves its id with each unfinished task, WhenAll only with the first. At least one
  // must be unfinished, or nothing would wake the coroutine.
  for (const AnyTask& task : tasks) {
    if (task.IsOver()) continue;
    task.State()->waiters.push_back(wait);
    if (!wakeByAny) break;
  }
  awaited = std::move(tasks);
}

void TaskState::Resume() {
  const AnyTask self(this);
  wait = 0;
  // This releases the extra hold on the awaited task, so that its awaiter may be the only holder
  // and can move the result out instead of copying it.
  awaited.clear();
  routine.resume();
  if (over)
    EndNow();
  else if (dropWanted)
    Drop();
}

void TaskState::EndRoutine() noexcept {
  routine = nullptr;
  over = true;
}

void TaskState::MarkOver() {
  over = true;
  cancelling = CancelRegistration();
  if (const auto call = std::exchange(onEnd, nullptr)) Guard(call);
}

void TaskState::End() {
  MarkOver();
  if (Run* run = Run::Find())
    for (std::uint64_t waiter : std::exchange(waiters, {}))
      run->Enqueue([waiter] { Run::Current().Wake(waiter); });
}

void TaskState::EndNow() {
  MarkOver();
  for (std::uint64_t waiter : std::exchange(waiters, {})) Run::Current().Wake(waiter);
}

void TaskState::FailWith(const CancelToken& token) {
  cancelling = token.OnCancel([this] {
    if (over) return;
    const AnyTask self(this);
    Fail(std::make_exception_ptr(Cancelled()));
    End();
  });
}

void TaskState::Drop() {
  if (!routine) return;
  // A running coroutine cannot be destroyed, so Resume drops it once it has suspended again.
  if (wait == 0) {
    dropWanted = true;
    return;
  }
  const AnyTask self(this);
  Run::Current().Forget(std::exchange(wait, 0));
  std::vector<AnyTask> left = std::exchange(awaited, {});
  // `routine` is null before the locals are destroyed, so a guard among them that drops this task
  // again returns at once.
  std::exchange(routine, nullptr).destroy();
  Fail(std::make_exception_ptr(Cancelled()));
  End();
  for (AnyTask& task : left) {
    const TaskState* state = task.State();
    if (!state || state->runsOn) continue;
    // If two tasks await the same one, the other waiter still holds it twice, by its awaiter and
    // its list. With the hold in `left` that makes 3, so it keeps running.
    const int ownHolders = state->wait == 0 ? 2 : 1;  // one that is running just now also holds itself
    if (state->holders == ownHolders) task.Drop();
  }
}

void TaskState::Release() {
  if (--holders == 0 && !routine) delete this;
}

TaskState::~TaskState() {
  // An error that nobody checked is logged only now, when nobody can await it any more.
  if (!error || errorSeen || IsCancellation(error)) return;
  if (!onlyWarn) {
    ReportUncaught(error);
    return;
  }
  const ErrorText text = DescribeError(error, false);
  Guard([&] { LogWarning(text.type + ": " + text.message); });
}

static Task<> KeepAlive([[maybe_unused]] std::shared_ptr<const void> owner, AnyTask task) { co_await task; }

void Start(std::shared_ptr<const void> owner, AnyTask task) {
  KeepAlive(std::move(owner), std::move(task)).Detach();
}

// Waits for the first of several tasks to end, or for the first unfinished one of them.
class GroupAwaiter {
 public:
  GroupAwaiter(const std::vector<AnyTask>& tasks, bool wakeByAny) : tasks(tasks), wakeByAny(wakeByAny) {}

  bool await_ready() const { return false; }
  template <class Promise>
  void await_suspend(std::coroutine_handle<Promise> waiting) {
    waiting.promise().State().WaitFor(tasks, wakeByAny);
  }
  void await_resume() const {}

 private:
  const std::vector<AnyTask>& tasks;
  bool wakeByAny;
};

static auto FirstOver(const std::vector<AnyTask>& tasks) {
  return std::find_if(tasks.begin(), tasks.end(), [](const AnyTask& task) { return task.IsOver(); });
}

static void OnlyWarn(const std::vector<AnyTask>& tasks, const AnyTask& but) {
  for (const AnyTask& task : tasks)
    if (task.State() && task.State() != but.State()) task.State()->OnlyWarn();
}

Task<std::size_t> WhenAny(std::vector<AnyTask> tasks) {
  if (tasks.empty()) throw Error("There is no task to wait for");
  auto first = FirstOver(tasks);
  if (first == tasks.end()) {
    co_await GroupAwaiter(tasks, true);
    // Several tasks may have ended before this one resumes; the lowest index wins.
    first = FirstOver(tasks);
  }
  OnlyWarn(tasks, *first);
  co_return first - tasks.begin();
}

Task<> WhenAll(std::vector<AnyTask> tasks) {
  // Each pass waits for the first unfinished task, and those that end meanwhile are skipped. An
  // empty list ends at once.
  while (!std::all_of(tasks.begin(), tasks.end(), [](const AnyTask& task) { return task.IsOver(); }))
    co_await GroupAwaiter(tasks, false);
  const auto failed =
      std::find_if(tasks.begin(), tasks.end(), [](const AnyTask& task) { return task.Failed(); });
  if (failed == tasks.end()) co_return;
  OnlyWarn(tasks, *failed);
  failed->State()->Check();
}

}  // namespace Vexo
