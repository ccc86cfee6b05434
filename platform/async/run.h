#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <vector>

#include "platform/async/completion.h"

namespace Vexo::Platform {

// What happens in a frame, in this order. After each stage the waiters of whatever ended in it go on.
enum class Stage {
  Outside,  // answers from services and other threads; pause, focus, resize
  Input,    // keys, then touches
  Update,   // of components
  Waits,    // whose time has come
  Tweens,
  Animators,  // also clips and particles
  Late,       // scroll views, then late updates of components
  Show,       // layout, then drawing
  End,        // waits for the end of the frame; what was changed goes to disk; destroyed objects are freed
};
enum class Order { First, Normal, Last };  // among the hooks of one stage

// What is closed when a run ends, in this order, after the waiting tasks were dropped.
enum class Closing {
  Tweens,         // without callbacks
  Scenes,         // with the hooks of their components
  Subscriptions,  // to whatever outlives the run
  Services,
};

// One life of the application, from its start or a restart to the next: the container, the scenes, tweens and
// waiting tasks belong to it and end with it. It also drives the frame and keeps the clock that all of them
// follow. Run::Current() is the one global of the platform.
class Run {
 public:
  Run();
  ~Run();
  Run(const Run&) = delete;
  Run& operator=(const Run&) = delete;

  static Run& Current();
  // None between two runs.
  static Run* Find();

  // All stages once, `seconds` of real time after the last.
  void Frame(double seconds);

  // Seconds since the last frame, at most a third: after a long interruption the game goes on where it was.
  float Delta() const { return static_cast<float>(delta); }
  // The sum of these.
  double Time() const { return time; }
  double RealTime() const { return realTime; }
  std::uint64_t FrameNumber() const { return frame; }

  // Adds a hook that is called in every frame. Modules do this once, where they start.
  void On(Stage stage, std::function<void()> hook, Order order = Order::Normal);
  void OnClose(Closing step, std::function<void()> close);

  // The one T of this run, made with the first call, gone with the run: `Run::Current().Get<Tweens>()`.
  template <class T>
  T& Get();

  // Both are only noted; they happen when the frame is over.
  void Restart() { restartWanted = true; }
  void Quit() { quitWanted = true; }
  bool RestartWanted() const { return restartWanted; }
  bool QuitWanted() const { return quitWanted; }

  // To be called after the present stage, in the same frame.
  void Enqueue(std::function<void()> function) { queue.push_back(std::move(function)); }

  // Waits, see the functions below.
  Task<> Wait(Stage stage, std::function<bool()> isDue, const CancelToken& token);

  // For tasks: while one is suspended it belongs to the run, under the number of its wait.
  std::uint64_t Suspend(TaskState& task);
  void Wake(std::uint64_t wait);
  void Forget(std::uint64_t wait) { suspended.erase(wait); }

  bool IsClosing() const { return closing; }
  std::size_t SuspendedTasks() const { return suspended.size(); }

 private:
  static constexpr int stages = static_cast<int>(Stage::End) + 1;
  static constexpr int orders = static_cast<int>(Order::Last) + 1;
  static constexpr int closingSteps = static_cast<int>(Closing::Services) + 1;

  struct PendingWait {
    std::function<bool()> isDue;
    Completion<> done;
    std::uint64_t begun;  // in which frame
  };

  void RunStage(Stage stage);
  void RunWaits(std::vector<PendingWait>& waits);
  void EmptyQueue();
  void DropTasks();

  static std::size_t NextPart();
  void AddPart(std::size_t index, std::shared_ptr<void> part);

  std::array<std::array<std::vector<std::unique_ptr<std::function<void()>>>, orders>, stages> hooks;
  std::array<std::vector<std::function<void()>>, closingSteps> closers;
  std::vector<std::shared_ptr<void>> parts;  // by number of their type
  std::vector<std::size_t> partsInOrder;

  double delta = 0, time = 0, realTime = 0;
  std::uint64_t frame = 0;
  std::vector<std::function<void()>> queue;
  std::vector<PendingWait> waits, waitsForEnd;
  std::map<std::uint64_t, TaskState*> suspended;
  bool restartWanted = false, quitWanted = false, closing = false;
};

// Waits of a task, `co_await Seconds(0.5f)`, by the clock of the run. With a cancelled token they end with
// `Cancelled`.
Task<> NextFrame(const CancelToken& token = CancelToken());
// Asked for at the end of a frame it means that of the next.
Task<> EndOfFrame(const CancelToken& token = CancelToken());
Task<> Seconds(float seconds, const CancelToken& token = CancelToken());
// By the clock on the wall, which also runs while the application stands still.
Task<> RealSeconds(float seconds, const CancelToken& token = CancelToken());
// Tests once per frame.
Task<> Until(std::function<bool()> test, const CancelToken& token = CancelToken());

// Hands work from any thread to the main thread, for its next frame. What was posted for a run that has ended
// meanwhile is never called: threads that may outlast a run take a Poster along when they begin.
class Poster {
 public:
  // Of the present run; on the main thread.
  Poster();
  void Post(std::function<void()> function) const;

 private:
  std::shared_ptr<struct PostBox> box;
};
void Post(std::function<void()> function);

// Puts something back when a function is left, whichever way: a task that is dropped as well. Only the
// closing of the run suppresses it, as there is nothing left to put back then.
class [[nodiscard]] OnLeave {
 public:
  explicit OnLeave(std::function<void()> function) : function(std::move(function)) {}
  ~OnLeave();
  OnLeave(const OnLeave&) = delete;
  OnLeave& operator=(const OnLeave&) = delete;

 private:
  std::function<void()> function;
};

template <class T>
T& Run::Get() {
  static const std::size_t index = NextPart();
  if (index >= parts.size() || !parts[index]) {
    if constexpr (std::constructible_from<T, Run&>)
      AddPart(index, std::make_shared<T>(*this));
    else
      AddPart(index, std::make_shared<T>());
  }
  return *static_cast<T*>(parts[index].get());
}

}  // namespace Vexo::Platform
