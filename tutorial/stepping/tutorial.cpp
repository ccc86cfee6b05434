/*
 * Runs a tutorial as an index into a list of functions. Begin fetches the list and runs its first
 * entry; after that DoStep moves the index, and TriggerStep ends the old step's lifetime before it
 * builds the new one. Clicks, triggers and ticks count only while a step is present and the
 * overlay's mode fits.
 */
#include "tutorial/stepping/tutorial.h"

#include <fmt/format.h>

#include "platform/base/log.h"
#include "state/maps/map_state_service.h"

namespace Vexo::Pimlo {

void Tutorial::Begin(const BaseTutorialInData& inData, TutorialSceneController& scene) {
  step = none;
  isHidden = false;
  overlay = &scene;
  overlay->StartTutorial();
  steps = StepsFor(inData);
  DoStep();
}

void Tutorial::DoStep(int number) {
  // From none, which is -1, the default gives step 0.
  step = number < 0 ? step + 1 : number;
  TriggerStep();
}

// A step that is reached while the tutorial is hidden is built when it is shown again.
void Tutorial::TriggerStep() {
  stepLifetime.End();
  LogInfo(fmt::format("{} stepped to: {}", name, step));
  if (!IsAtStep()) return Complete();
  if (!isHidden) steps[step]();
}

void Tutorial::Complete() {
  stepLifetime.End();
  // One past the end makes IsAtStep false, so input that comes while the overlay hides is ignored.
  step = static_cast<int>(steps.size());
  LogInfo(name + "Completed");
  stepLifetime.Run(HideAndComplete());
}

Task<> Tutorial::HideAndComplete() {
  co_await overlay->Hide();
  step = none;
  onCompleted.Raise();
}

void Tutorial::Abort() {
  stepLifetime.End();
  overlay->Abort();
  step = none;
}

void Tutorial::SetHidden(bool hidden) {
  // The exchange stores the new state and compares the old one, so a repeated call does nothing.
  if (!IsAtStep() || std::exchange(isHidden, hidden) == hidden) return;
  if (hidden)
    overlay->Hide().Detach();
  else
    TriggerStep();
}

void Tutorial::OnTutorialSceneClick() {
  if (IsAtStep() && IsTutorialControlled(overlay->StepMode())) DoStep();
}

void Tutorial::Trigger(const BaseTutorialInData& inData) {
  if (IsAtStep() && overlay->StepMode() == Mode::CustomTrigger) TriggerInternal(inData);
}

void Tutorial::DedoduvaTick() {
  if (IsAtStep() && overlay->StepMode() == Mode::Dedoduva) DedoduvaTickInternal();
}

void Tutorial::TriggerInternal(const BaseTutorialInData&) {
  throw Error("For custom step mode, this method needs implementation");
}

void Tutorial::DedoduvaTickInternal() {
  throw Error("For dedoduva step mode, this method needs implementation");
}

bool Tutorial::IsInIntro() const { return mapStateService->CurrentMapConfig().isIntro; }

}  // namespace Vexo::Pimlo
