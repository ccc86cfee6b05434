#include "app/scene/event_system_service.h"

#include "platform/canvas/touches.h"

namespace Vexo::Pimlo {

void EventSystemService::Init(Platform::Touches* newEventSystem) {
  eventSystem = newEventSystem;
  Clear();
}

void EventSystemService::Clear() {
  disabledBy.clear();
  if (eventSystem) eventSystem->SetOpen(true);
}

void EventSystemService::Enable(bool isEnabled) {
  if (eventSystem) eventSystem->SetOpen(isEnabled && disabledBy.empty());
}

void EventSystemService::Enable(std::type_index source, bool isEnabled) {
  if (isEnabled)
    disabledBy.erase(source);
  else
    disabledBy.insert(source);
  Enable(isEnabled);
}

bool EventSystemService::IsEnabled() const { return eventSystem && eventSystem->IsOpen(); }

}  // namespace Vexo::Pimlo
