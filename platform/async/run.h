#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <vector>

#include "platform/async/completion.h"

namespace Vexo {

// Run is one life of the application and drives its frames. This header also has the waits that follow its
// clock (`Seconds`, `NextFrame`), `Post` for other threads, and the guard OnLeave.

// The stages of a frame, in order. After each stage, the tasks whose wait ended in it resume.
enum class Stage {
  Outside,  // answers from services and other threads; pause, focus, resize
  Input,    // keys, then touches
  Update,   // the components' updates
  Waits,    // waits whose time has come
  Tweens,
  Animators,  // also clips and particles
  Late,       // scroll views, then late updates of components
  Show,       // layout, then drawing
  End,        // waits for the end of the frame; what was changed goes to disk; destroyed objects are freed
};
enum class Order { First, Normal, Last };  // orders the hooks within one stage

// What is closed when a run ends, in this order, after the waiting tasks were dropped.
enum class Closing {
  Tweens,         // their callbacks are not called
  Scenes,         // their components' hooks are called
  Subscriptions,  // to whatever outlives the run
  Services,
};

// One life of the application, from its start or a restart to the next restart. The container, scenes, tweens
// and waiting tasks belong to it and end with it. It also drives the frame and keeps the clock that they all
// follow. Code reaches it through Run::Current().
class Run {
 public:
  Run();
  ~Run();
  Run(const Run&) = delete;
  Run& operator=(const Run&) = delete;

  static Run& Current();
  // Returns null between two runs.
  static Run* Find();

  // Runs every stage once. `seconds` is the real time since the last frame.
  void Frame(double seconds);

  // The seconds since the last frame, but at most a third of a second, so that the game does not jump ahead
  // after a long interruption.
  float Delta() const { return static_cast<float>(delta); }
  // The sum of all deltas of this run.
  double Time() const { return time; }
  double RealTime() const { return realTime; }
  std::uint64_t FrameNumber() const { return frame; }

  // Adds a hook that is called in every frame. Modules do this once, where they start.
  void On(Stage stage, std::function<void()> hook, Order order = Order::Normal);
  void OnClose(Closing step, std::function<void()> close);

  // Returns this run's only T, such as `Run::Current().Get<Tweens>()`. It is created by the first call and
  // destroyed with the run.
  template <class T>
  T& Get();

  // The restart or quit happens when the current frame is over.
  void Restart() { restartWanted = true; }
  void Quit() { quitWanted = true; }
  bool RestartWanted() const { return restartWanted; }
  bool QuitWanted() const { return quitWanted; }

  // Calls the function after the current stage, in the same frame.
  void Enqueue(std::function<void()> function) { queue.push_back(std::move(function)); }

  // Implements the waits that are declared below this class.
  Task<> Wait(Stage stage, std::function<bool()> isDue, const CancelToken& token);

  // Tasks call these. A suspended task belongs to the run, which knows it by the id of its wait.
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
    std::uint64_t begun;  // the frame in which the wait began
  };

  void RunStage(Stage stage);
  void RunWaits(std::vector<PendingWait>& waits);
  void EmptyQueue();
  void DropTasks();

  static std::size_t NextPart();
  void AddPart(std::size_t index, std::shared_ptr<void> part);

  std::array<std::array<std::vector<std::unique_ptr<std::function<void()>>>, orders>, stages> hooks;
  std::array<std::vector<std::function<void()>>, closingSteps> closers;
  std::vector<std::shared_ptr<void>> parts;  // indexed by the number of their type
  std::vector<std::size_t> partsInOrder;

  double delta = 0, time = 0, realTime = 0;
  std::uint64_t frame = 0;
  std::vector<std::function<void()>> queue;
  std::vector<PendingWait> waits, waitsForEnd;
  std::map<std::uint64_t, TaskState*> suspended;
  bool restartWanted = false, quitWanted = false, closing = false;
};

// A task waits with these functions, by the clock of the run: `co_await Seconds(0.5f)`. They end with
// `Cancelled` when the token is cancelled.
Task<> NextFrame(const CancelToken& token = CancelToken());
// When this is called at the end of a frame, it waits for the end of the next frame.
Task<> EndOfFrame(const CancelToken& token = CancelToken());
Task<> Seconds(float seconds, const CancelToken& token = CancelToken());
// Waits in real time, which also passes while the application is paused.
Task<> RealSeconds(float seconds, const CancelToken& token = CancelToken());
// Waits until the test is true. The test is called once per frame.
Task<> Until(std::function<bool()> test, const CancelToken& token = CancelToken());

// Passes a function from any thread to the main thread, which calls it in its next frame. The function is
// never called if its run has ended meanwhile. So a thread that may outlive a run is given a Poster when it
// starts.
class Poster {
 public:
  // Posts to the current run. Construct it on the main thread.
  Poster();
  void Post(std::function<void()> function) const;

 private:
  std::shared_ptr<struct PostBox> box;
};
void Post(std::function<void()> function);

// A scope guard: it calls the function however the scope is left, even when its task is dropped. The call is
// skipped while the run is closing, because nothing is left to restore then.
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

}  // namespace Vexo
