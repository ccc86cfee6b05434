#include "app/life/life_cycle_service.h"

#include "platform/device/phone.h"
#include "platform/scene/scenes.h"

namespace Vexo::Pimlo {

void LifeCycleService::Init() {
  lifeCycle = &MakeObject("LifeCycle").Add<LifeCycle>();  // in the first scene, which stays
  lifeCycle->onUpdate.Add([this] { CallUpdateHandlers(); });
  phone->paused.Add(untilDisposed, [this](bool paused) { HandlePause(paused); });
  phone->focused.Add(untilDisposed, [this](bool hasFocus) {
    focusHandlers.CallForwards([&](auto& handler) { handler.OnFocusChanged(hasFocus); });
  });
  phone->quitting.Add(untilDisposed, [this] {
    quitHandlers.CallBackwards([](auto& handler) { handler.OnApplicationQuit(); });
  });
}

void LifeCycleService::Dispose() {
  untilDisposed.End();
  if (lifeCycle) Destroy(lifeCycle->Owner());
}

template <class Handler>
static void Append(HandlerList<Handler>& list, ILifeCycleHandler& handler) {
  if (auto* fitting = dynamic_cast<Handler*>(&handler)) list.Add(&handler, *fitting);
}

void LifeCycleService::Register(Lifetime& lifetime, ILifeCycleHandler& handler) {
  Register(handler);
  lifetime.OnEnd([this, &handler] { Deregister(handler); });
}

void LifeCycleService::Register(ILifeCycleHandler& handler) {
  Append(updateHandlers, handler);
  Append(enterBackgroundHandlers, handler);
  Append(exitBackgroundHandlers, handler);
  Append(quitHandlers, handler);
  Append(focusHandlers, handler);
}

void LifeCycleService::Deregister(ILifeCycleHandler& handler) {
  updateHandlers.Remove(&handler);
  enterBackgroundHandlers.Remove(&handler);
  exitBackgroundHandlers.Remove(&handler);
  quitHandlers.Remove(&handler);
  focusHandlers.Remove(&handler);
}

std::size_t LifeCycleService::HandlerCount() const {
  return updateHandlers.Count() + enterBackgroundHandlers.Count() + exitBackgroundHandlers.Count() +
         quitHandlers.Count() + focusHandlers.Count();
}

void LifeCycleService::CallUpdateHandlers() {
  const float deltaTime = Run::Current().Delta();
  updateHandlers.CallBackwards([&](IUpdateHandler& handler) { handler.OnUpdate(deltaTime); });
}

void LifeCycleService::HandlePause(bool paused) {
  if (paused)
    enterBackgroundHandlers.CallForwards([](auto& handler) { handler.OnEnterBackground(); });
  else
    exitBackgroundHandlers.CallForwards([](auto& handler) { handler.OnExitBackground(); });
}

void LifeCycleService::Schedule(Lifetime& lifetime, const Interval& interval, IScheduleReceiver& receiver) {
  Schedule(interval, receiver);
  lifetime.OnEnd([action = scheduledActions[&interval], key = &receiver] { action->Remove(key); });
}

void LifeCycleService::Schedule(const Interval& interval, IScheduleReceiver& receiver) {
  std::shared_ptr<ScheduledAction>& action = scheduledActions[&interval];
  if (!action) {
    action = std::make_shared<ScheduledAction>();
    // When the game restarts while it is still starting, that goes on until the end of the frame.
    if (lifeCycle) lifeCycle->RunWhileEnabled(RunSchedule(action, interval.seconds));
  }
  if (!action->Contains(&receiver)) action->Add(&receiver, receiver);
}

void LifeCycleService::Unschedule(IScheduleReceiver& receiver) {
  for (const auto& [interval, action] : scheduledActions) action->Remove(&receiver);
}

Task<> LifeCycleService::RunSchedule(std::shared_ptr<ScheduledAction> action, float seconds) {
  while (true) {
    co_await Seconds(seconds);
    action->CallForwards([](IScheduleReceiver& receiver) { receiver.Update(); });
  }
}

}  // namespace Vexo::Pimlo
