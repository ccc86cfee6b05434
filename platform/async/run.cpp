/*
 * Advances the clock of a run and calls, in each frame, the posted functions and then the due
 * waits and hooks of each stage. A wait is a Completion in a list, and the task that awaits it is
 * suspended under an id, by which it is woken or forgotten. Only posting takes a lock; the rest
 * must stay on the main thread. Closing drops the tasks, calls the closers and then destroys the
 * parts.
 */
#include "platform/async/run.h"

#include <algorithm>
#include <mutex>

#include "platform/async/guard.h"

namespace Vexo {

// Collects the work that other threads post to one run.
struct PostBox {
  std::mutex mutex;
  std::vector<std::function<void()>> functions;
  bool open = true;
};

static Run* current = nullptr;
static std::mutex currentBoxMutex;
static std::shared_ptr<PostBox> currentBox;

static void SetCurrentBox(std::shared_ptr<PostBox> box) {
  std::lock_guard lock(currentBoxMutex);
  currentBox = std::move(box);
}

static std::shared_ptr<PostBox> CurrentBox() {
  std::lock_guard lock(currentBoxMutex);
  return currentBox;
}

static void PostTo(const std::shared_ptr<PostBox>& box, std::function<void()> function) {
  if (!box) return;
  std::lock_guard lock(box->mutex);
  if (box->open) box->functions.push_back(std::move(function));
}

static std::vector<std::function<void()>> Collect(PostBox& box) {
  std::lock_guard lock(box.mutex);
  return std::exchange(box.functions, {});
}

Run::Run() {
  if (current) throw Error("Only one run at a time: close the other one first");
  current = this;
  SetCurrentBox(std::make_shared<PostBox>());
}

Run::~Run() {
  // This is set before anything is dropped, because OnLeave guards and lifetimes read it to skip
  // their work.
  closing = true;
  const std::shared_ptr<PostBox> box = CurrentBox();
  {
    std::lock_guard lock(box->mutex);
    box->open = false;
  }
  SetCurrentBox(nullptr);

  DropTasks();
  for (auto& step : closers) {
    for (std::size_t i = 0; i < step.size(); i++) Guard(step[i]);
    DropTasks();  // begun by hooks of what was closed
  }
  Collect(*box).clear();
  // The parts are destroyed in reverse order, because later ones use earlier ones.
  while (!partsInOrder.empty()) {
    // The number and the slot are cleared before the part is destroyed. If a destructor calls Get
    // for a part that is already gone, a new one is made, and this loop destroys it too.
    const std::size_t last = partsInOrder.back();
    partsInOrder.pop_back();
    std::exchange(parts[last], nullptr).reset();
  }
  DropTasks();
  current = nullptr;
}

Run& Run::Current() {
  if (!current) throw Error("There is no run: this needs the application, or a headless one in a test");
  return *current;
}

Run* Run::Find() { return current; }

void Run::Frame(double seconds) {
  // A frame of 2 seconds adds a third of a second to `time` but 2 seconds to `realTime`.
  delta = std::min(seconds, 1.0 / 3);
  time += delta;
  realTime += seconds;
  frame++;

  for (const auto& function : Collect(*CurrentBox())) Guard(function);
  for (int stage = 0; stage < stages; stage++) RunStage(static_cast<Stage>(stage));
}

void Run::RunStage(Stage stage) {
  if (stage == Stage::Waits) RunWaits(waits);
  if (stage == Stage::End) RunWaits(waitsForEnd);
  EmptyQueue();
  // Each hook has its own allocation, so it stays in place when it adds another one and the vector
  // grows. The size is read anew, so the added hook may still run in this pass.
  for (auto& inOrder : hooks[static_cast<int>(stage)])
    for (std::size_t i = 0; i < inOrder.size(); i++) Guard(*inOrder[i]);
  EmptyQueue();
}

void Run::RunWaits(std::vector<PendingWait>& list) {
  // Tasks resumed below may begin new waits, which go into the emptied list and are not tested in
  // this pass.
  std::vector<PendingWait> present = std::exchange(list, {});
  std::vector<PendingWait> later;
  for (PendingWait& wait : present) {
    TaskState& done = *wait.done.Wait().State();
    // The completion in this list is one holder, so a count of 1 means that no task waits.
    const bool isWanted = done.Holders() > 1;  // nobody may call the test of a waiter that is gone
    if (done.IsOver() || !isWanted) continue;
    try {
      // A wait begun in the Update stage of frame 7 is first tested in frame 8, even if it is due
      // already.
      if (wait.begun == frame || !wait.isDue()) {
        later.push_back(std::move(wait));
        continue;
      }
    } catch (...) {
      done.Fail(std::current_exception());
    }
    done.EndNow();
  }
  std::move(list.begin(), list.end(), std::back_inserter(later));
  list = std::move(later);
}

void Run::EmptyQueue() {
  while (!queue.empty())
    for (const auto& function : std::exchange(queue, {})) Guard(function);
}

void Run::On(Stage stage, std::function<void()> hook, Order order) {
  hooks[static_cast<int>(stage)][static_cast<int>(order)].push_back(
      std::make_unique<std::function<void()>>(std::move(hook)));
}

void Run::OnClose(Closing step, std::function<void()> close) {
  closers[static_cast<int>(step)].push_back(std::move(close));
}

std::size_t Run::NextPart() {
  static std::size_t next = 0;
  return next++;
}

void Run::AddPart(std::size_t index, std::shared_ptr<void> part) {
  if (index >= parts.size()) parts.resize(index + 1);
  parts[index] = std::move(part);
  partsInOrder.push_back(index);
}

// The number is never used again, so that waking a task of a former run finds nothing.
std::uint64_t Run::Suspend(TaskState& task) {
  static std::uint64_t last = 0;
  // Ids start at 1, because 0 marks a running task, and they only grow, so the end is the right
  // hint.
  suspended.emplace_hint(suspended.end(), ++last, &task);
  return last;
}

void Run::Wake(std::uint64_t wait) {
  const auto found = suspended.find(wait);
  if (found == suspended.end()) return;
  TaskState& task = *found->second;
  suspended.erase(found);
  task.Resume();
}

// Drop removes the task's own entry from `suspended`, which lets the loop end. The queue is
// cleared last, because each drop enqueues the wake-ups of its waiters.
void Run::DropTasks() {
  waits.clear();
  waitsForEnd.clear();
  while (!suspended.empty()) suspended.rbegin()->second->Drop();
  queue.clear();
}

Task<> Run::Wait(Stage stage, std::function<bool()> isDue, const CancelToken& token) {
  const Completion<> done(token);
  // Waits for the end carry frame 0, which no running frame has, so one begun in the Update stage
  // ends in the same frame.
  const bool isForEnd = stage == Stage::End;
  (isForEnd ? waitsForEnd : waits).push_back({std::move(isDue), done, isForEnd ? 0 : frame});
  return done.Wait();
}

static bool Always() { return true; }

// Sixty steps of a sixtieth make a second, whatever their sum is by rounding.
static constexpr double roundingOfSteps = 1e-6;

Task<> NextFrame(const CancelToken& token) { return Run::Current().Wait(Stage::Waits, Always, token); }

Task<> EndOfFrame(const CancelToken& token) { return Run::Current().Wait(Stage::End, Always, token); }

Task<> Seconds(float seconds, const CancelToken& token) {
  const Run& run = Run::Current();
  // At time 10, a wait of 0.5 seconds is due at 10.499999.
  const double due = run.Time() + seconds - roundingOfSteps;
  return Run::Current().Wait(
      Stage::Waits, [&run, due] { return run.Time() >= due; }, token);
}

Task<> RealSeconds(float seconds, const CancelToken& token) {
  const Run& run = Run::Current();
  const double due = run.RealTime() + seconds - roundingOfSteps;
  return Run::Current().Wait(
      Stage::Waits, [&run, due] { return run.RealTime() >= due; }, token);
}

Task<> Until(std::function<bool()> test, const CancelToken& token) {
  return Run::Current().Wait(Stage::Waits, std::move(test), token);
}

// Keeps the box of the run that is current now, while the free function Post looks the box up at
// each call and so may reach a later run.
Poster::Poster() : box(CurrentBox()) {}

void Poster::Post(std::function<void()> function) const { PostTo(box, std::move(function)); }

void Post(std::function<void()> function) { PostTo(CurrentBox(), std::move(function)); }

OnLeave::~OnLeave() {
  if (const Run* run = Run::Find(); run && run->IsClosing()) return;
  Guard(function);
}

}  // namespace Vexo
