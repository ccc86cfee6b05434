#pragma once

#include <string>

#include "app/life/life_cycle_service.h"
#include "app/scene/scene_controller.h"
#include "platform/base/time.h"
#include "platform/canvas/forward.h"

namespace Vexo::Pimlo {

class LocalizationService;
class TimeService;

// Counts down to a moment, on a label if there is one: "New in 5h 30m". It stops when it is disposed or
// destroyed.
//
//   timer = container->Create<TimerController>();
//   timer->Init(dueDate, *sceneRoot->timeLeft, localizationService->GetText(key));
class TimerController final : public IUpdateHandler, public IDisposable {
 public:
  void Inject(Injector& i) { i(timeService, lifeCycleService, localizationService); }

  // The date is in UTC.
  TimerController& Init(DateTime newDueDate, Handle<Text> label, std::string newPreLabel = {});
  void SetDueDate(DateTime newDueDate) { dueDate = newDueDate; }
  void Dispose() override { lifetime.End(); }
  void OnUpdate(float) override;

  bool isEnabled = true;
  // Neither event is raised for a date that had already passed when it was set.
  Event<> timerActivated, timeOutReached;

 private:
  TimeService* timeService = nullptr;
  LifeCycleService* lifeCycleService = nullptr;
  LocalizationService* localizationService = nullptr;

  DateTime dueDate;
  Handle<Text> text;
  std::string preLabel;
  bool wasTimingLastFrame = false;
  Lifetime lifetime;
};

}  // namespace Vexo::Pimlo
