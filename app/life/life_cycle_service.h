#pragma once

#include <functional>
#include <map>
#include <memory>
#include <vector>

#include "app/core/handler_list.h"
#include "platform/base/event.h"
#include "platform/scene/component.h"

namespace Vexo::Platform {
class Phone;
}

namespace Vexo::Pimlo {

// What an object may implement to be told of by the life cycle.
class ILifeCycleHandler {
 public:
  virtual ~ILifeCycleHandler() = default;
};
class IUpdateHandler : public virtual ILifeCycleHandler {
 public:
  // Once per frame, with its length in seconds.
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

// Seconds between two calls. Each object is a schedule of its own, also when two have the same length.
struct Interval {
  float seconds;
};
inline constexpr Interval interval10Seconds{10};

// On a hidden object of the first scene: passes on what the application is told of.
class LifeCycle final : public Platform::Component {
 public:
  Platform::Event<> onUpdate;

 private:
  void Update() override { onUpdate.Raise(); }
};

// Calls those who are no components of a scene: every frame, when the application comes and goes, at
// intervals. Handlers may come and go during a pass; one that has left is not called any more.
class LifeCycleService {
 public:
  void Inject(Platform::Injector& i) { i(phone); }

  void Init();
  void Dispose();

  // Twice registered is twice called. The form without a lifetime is for services, which last as long as the
  // run.
  void Register(Platform::Lifetime& lifetime, ILifeCycleHandler& handler);
  void Register(ILifeCycleHandler& handler);
  void Deregister(ILifeCycleHandler& handler);

  // The first call comes with the schedule's next turn, at most one interval later.
  void Schedule(Platform::Lifetime& lifetime, const Interval& interval, IScheduleReceiver& receiver);
  void Schedule(const Interval& interval, IScheduleReceiver& receiver);
  void Unschedule(IScheduleReceiver& receiver);

  std::size_t HandlerCount() const;

 private:
  // All who are called at one interval.
  using ScheduledAction = HandlerList<IScheduleReceiver>;

  void CallUpdateHandlers();
  void HandlePause(bool paused);
  static Platform::Task<> RunSchedule(std::shared_ptr<ScheduledAction> action, float seconds);

  Platform::Phone* phone = nullptr;
  Platform::Handle<LifeCycle> lifeCycle;

  // In the order of registration. Updates and quitting go from the last to the first, the others forwards.
  HandlerList<IUpdateHandler> updateHandlers;
  HandlerList<IEnterBackgroundHandler> enterBackgroundHandlers;
  HandlerList<IExitBackgroundHandler> exitBackgroundHandlers;
  HandlerList<IApplicationQuitHandler> quitHandlers;
  HandlerList<IApplicationFocusHandler> focusHandlers;
  std::map<const Interval*, std::shared_ptr<ScheduledAction>> scheduledActions;
  Platform::Lifetime untilDisposed;
};

}  // namespace Vexo::Pimlo
