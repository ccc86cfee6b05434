#pragma once

#include <functional>
#include <map>
#include <memory>
#include <vector>

#include "app/core/handler_list.h"
#include "platform/base/event.h"
#include "platform/device/forward.h"
#include "platform/scene/component.h"

namespace Vexo::Pimlo {

// LifeCycleService calls objects that are not components: in every frame, at intervals, and when the
// application is paused, resumed or quit. They implement the handler interfaces below.

// The base of the handler interfaces. An object may implement several of them.
class ILifeCycleHandler {
 public:
  virtual ~ILifeCycleHandler() = default;
};
class IUpdateHandler : public virtual ILifeCycleHandler {
 public:
  // Is called once per frame, with the frame's length in seconds.
  virtual void OnUpdate(float deltaTime) = 0;
};
class IEnterBackgroundHandler : public virtual ILifeCycleHandler {
 public:
  virtual void OnEnterBackground() = 0;
};
class IExitBackgroundHandler : public virtual ILifeCycleHandler {
 public:
  virtual void OnExitBackground() = 0;
};
class IApplicationFocusHandler : public virtual ILifeCycleHandler {
 public:
  virtual void OnFocusChanged(bool hasFocus) = 0;
};
class IApplicationQuitHandler : public virtual ILifeCycleHandler {
 public:
  virtual void OnApplicationQuit() = 0;
};
class IScheduleReceiver {
 public:
  virtual ~IScheduleReceiver() = default;
  virtual void Update() = 0;
};

// The seconds between two calls. Each Interval object is a separate schedule, even if two have the same
// length.
struct Interval {
  float seconds;
};
inline constexpr Interval interval10Seconds{10};

// Raises an event in every frame. It sits on a hidden object of the first scene.
class LifeCycle final : public Component {
 public:
  Event<> onUpdate;

 private:
  void Update() override { onUpdate.Raise(); }
};

// Handlers may be added and removed while they are being called. One that was removed is not called any more.
class LifeCycleService {
 public:
  void Inject(Injector& i) { i(phone); }

  void Init();
  void Dispose();

  // A handler that is registered twice is called twice. The form without a lifetime is for services, which
  // last as long as the run.
  void Register(Lifetime& lifetime, ILifeCycleHandler& handler);
  void Register(ILifeCycleHandler& handler);
  void Deregister(ILifeCycleHandler& handler);

  // The first call comes with the schedule's next turn, at most one interval later.
  void Schedule(Lifetime& lifetime, const Interval& interval, IScheduleReceiver& receiver);
  void Schedule(const Interval& interval, IScheduleReceiver& receiver);
  void Unschedule(IScheduleReceiver& receiver);

  std::size_t HandlerCount() const;

 private:
  // All receivers of one interval.
  using ScheduledAction = HandlerList<IScheduleReceiver>;

  void CallUpdateHandlers();
  void HandlePause(bool paused);
  static Task<> RunSchedule(std::shared_ptr<ScheduledAction> action, float seconds);

  Phone* phone = nullptr;
  Handle<LifeCycle> lifeCycle;

  // The lists are in the order of registration. Update and quit handlers are called from last to first, and
  // the others from first to last.
  HandlerList<IUpdateHandler> updateHandlers;
  HandlerList<IEnterBackgroundHandler> enterBackgroundHandlers;
  HandlerList<IExitBackgroundHandler> exitBackgroundHandlers;
  HandlerList<IApplicationQuitHandler> quitHandlers;
  HandlerList<IApplicationFocusHandler> focusHandlers;
  std::map<const Interval*, std::shared_ptr<ScheduledAction>> scheduledActions;
  Lifetime untilDisposed;
};

}  // namespace Vexo::Pimlo
