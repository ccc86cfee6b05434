#include "app/life/life_cycle_service.h"

#include <algorithm>

#include "app/core/list_helpers.h"
#include "platform/device/phone.h"
#include "platform/scene/scenes.h"

namespace Vexo::Pimlo {

using namespace Platform;

void LifeCycleService::Init() {
  lifeCycle = &MakeObject("LifeCycle").Add<LifeCycle>();  // in the first scene, which stays
  lifeCycle->onUpdate.Add([this] { CallUpdateHandlers(); });
  pauseListener = phone->paused.Add([this](bool paused) { HandlePause(paused); });
  focusListener = phone->focused.Add([this](bool hasFocus) {
    for (std::size_t i = 0; i < focusHandlers.size(); i++) focusHandlers[i]->OnFocusChanged(hasFocus);
  });
  quitListener = phone->quitting.Add([this] { CallQuitHandlers(); });
}

void LifeCycleService::Dispose() {
  if (!lifeCycle) return;
  phone->paused.Remove(pauseListener);
  phone->focused.Remove(focusListener);
  phone->quitting.Remove(quitListener);
  Destroy(lifeCycle->Owner());
}

template <class Handler>
static void Append(std::vector<Handler*>& list, ILifeCycleHandler& handler) {
  if (auto* fitting = dynamic_cast<Handler*>(&handler)) list.push_back(fitting);
}

template <class Handler>
static void RemoveFirst(std::vector<Handler*>& list, ILifeCycleHandler& handler) {
  const auto found = std::find(list.begin(), list.end(), dynamic_cast<Handler*>(&handler));
  if (found != list.end()) list.erase(found);
}

void LifeCycleService::Register(ILifeCycleHandler& handler) {
  Append(updateHandlers, handler);
  Append(enterBackgroundHandlers, handler);
  Append(exitBackgroundHandlers, handler);
  Append(quitHandlers, handler);
  Append(focusHandlers, handler);
}

void LifeCycleService::Deregister(ILifeCycleHandler& handler) {
  RemoveFirst(updateHandlers, handler);
  RemoveFirst(enterBackgroundHandlers, handler);
  RemoveFirst(exitBackgroundHandlers, handler);
  RemoveFirst(quitHandlers, handler);
  RemoveFirst(focusHandlers, handler);
}

std::size_t LifeCycleService::HandlerCount() const {
  return updateHandlers.size() + enterBackgroundHandlers.size() + exitBackgroundHandlers.size() +
         quitHandlers.size() + focusHandlers.size();
}

// Handlers may come and go meanwhile, so the list is looked at anew for each.
template <class Handler, class Call>
static void CallBackwards(const std::vector<Handler*>& list, Call call) {
  for (std::size_t i = list.size(); i > 0; i--)
    if (i <= list.size()) call(*list[i - 1]);
}

void LifeCycleService::CallUpdateHandlers() {
  const float deltaTime = Run::Current().Delta();
  CallBackwards(updateHandlers, [&](IUpdateHandler& handler) { handler.OnUpdate(deltaTime); });
}

void LifeCycleService::CallQuitHandlers() {
  CallBackwards(quitHandlers, [](IApplicationQuitHandler& handler) { handler.OnApplicationQuit(); });
}

void LifeCycleService::HandlePause(bool paused) {
  if (paused)
    for (std::size_t i = 0; i < enterBackgroundHandlers.size(); i++)
      enterBackgroundHandlers[i]->OnEnterBackground();
  else
    for (std::size_t i = 0; i < exitBackgroundHandlers.size(); i++)
      exitBackgroundHandlers[i]->OnExitBackground();
}

void LifeCycleService::Schedule(const Interval& interval, IScheduleReceiver& receiver) {
  std::shared_ptr<ScheduledAction>& action = scheduledActions[&interval];
  if (!action) {
    action = std::make_shared<ScheduledAction>();
    lifeCycle->RunWhileEnabled(RunSchedule(action, interval.seconds));
  }
  TryAddSingle(action->receivers, &receiver);
}

void LifeCycleService::Unschedule(IScheduleReceiver& receiver) {
  for (const auto& [interval, action] : scheduledActions) action->Remove(receiver);
}

Task<> LifeCycleService::RunSchedule(std::shared_ptr<ScheduledAction> action, float seconds) {
  while (true) {
    co_await Seconds(seconds);
    action->Invoke();
  }
}

void LifeCycleService::ScheduledAction::Invoke() {
  isInvoking = true;
  for (std::size_t i = 0; i < receivers.size(); i++) receivers[i]->Update();
  isInvoking = false;
  for (IScheduleReceiver* receiver : std::exchange(toRemove, {})) std::erase(receivers, receiver);
}

void LifeCycleService::ScheduledAction::Remove(IScheduleReceiver& receiver) {
  if (isInvoking)
    toRemove.push_back(&receiver);
  else
    std::erase(receivers, &receiver);
}

}  // namespace Vexo::Pimlo
