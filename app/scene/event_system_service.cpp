#include "app/scene/event_system_service.h"

#include "platform/canvas/touches.h"

namespace Vexo::Pimlo {

void EventSystemService::Init(Touches* newEventSystem) {
  eventSystem = newEventSystem;
  Clear();
}

OnLeave EventSystemService::BlockInput() {
  guards.insert(++lastGuard);
  Enable(false);
  return OnLeave([this, guard = lastGuard] {
    if (guards.erase(guard)) Enable(true);
  });
}

void EventSystemService::Clear() {
  guards.clear();
  isDisabled = {};
  if (eventSystem) eventSystem->SetOpen(true);
}

void EventSystemService::KeepOpen(bool isNowKeptOpen) {
  isKeptOpen = isNowKeptOpen;
  Enable(true);
}

void EventSystemService::Enable(bool isEnabled) {
  const bool isClaimed = isDisabled.IsTrue() || !guards.empty();
  if (eventSystem) eventSystem->SetOpen(isKeptOpen || (isEnabled && !isClaimed));
}

void EventSystemService::Enable(std::type_index source, bool isEnabled) {
  isDisabled.Set(!isEnabled, source);
  Enable(isEnabled);
}

bool EventSystemService::IsEnabled() const { return eventSystem && eventSystem->IsOpen(); }

}  // namespace Vexo::Pimlo
