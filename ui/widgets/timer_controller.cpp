#include "ui/widgets/timer_controller.h"

#include "app/core/time_service.h"
#include "app/text/localization_service.h"
#include "platform/canvas/text.h"

namespace Vexo::Pimlo {

using namespace Platform;

TimerController& TimerController::Init(DateTime newDueDate, Handle<Text> label, std::string newPreLabel) {
  preLabel = newPreLabel.empty() ? "" : std::move(newPreLabel) + " ";
  dueDate = newDueDate;
  text = std::move(label);
  isEnabled = true;
  if (!isRegistered) lifeCycleService->Register(*this);
  isRegistered = true;
  return *this;
}

void TimerController::Dispose() {
  if (isRegistered) lifeCycleService->Deregister(*this);
  isRegistered = false;
}

void TimerController::OnUpdate(float) {
  const DateTime now = timeService->UtcNow();
  const bool isTiming = isEnabled && now < dueDate;
  const bool wasTiming = std::exchange(wasTimingLastFrame, isTiming);
  if (isTiming && !wasTiming) timerActivated.Raise();
  if (isTiming && text) text->SetText(preLabel + localizationService->ToLocalizedText(dueDate - now, true));
  if (!isTiming && wasTiming) timeOutReached.Raise();
}

}  // namespace Vexo::Pimlo
