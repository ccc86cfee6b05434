/*
 * A component polls the key each frame and raises an event, which the service answers by asking
 * the registered handlers in descending order of layer until one uses the press. Init creates that
 * component, so no press arrives before it.
 */
#include "app/life/back_button_service.h"

#include <fmt/format.h>

#include <algorithm>

#include "app/scene/event_system_service.h"
#include "platform/device/phone.h"
#include "platform/scene/scenes.h"

namespace Vexo::Pimlo {

void BackButton::Update() {
  if (phone->keys.WentDown(Key::Escape)) onPressed.Raise();
}

void BackButtonService::Init() {
  backButton = &MakeObject("Back Button").Add<BackButton>();  // in the first scene, which stays
  backButton->onPressed.Add([this] { HandlePress(); });
}

void BackButtonService::Dispose() {
  if (backButton) Destroy(backButton->Owner());
}

BackButtonService::Handlers::iterator BackButtonService::Find(const IBackButtonHandler& handler) {
  return std::find_if(handlers.begin(), handlers.end(),
                      [&](const auto& entry) { return entry.second == &handler; });
}

void BackButtonService::Register(IBackButtonHandler& handler, int layer) {
  // This check comes first so that registering again is harmless. Without it, the same layer would
  // throw, and another layer would list the handler twice, of which Deregister removes only one.
  if (Find(handler) != handlers.end()) return;
  if (!handlers.try_emplace(layer, &handler).second)
    throw Error(fmt::format("The back key's layer {} has a handler already", layer));
}

void BackButtonService::Deregister(IBackButtonHandler& handler) {
  if (const auto found = Find(handler); found != handlers.end()) handlers.erase(found);
}

void BackButtonService::HandlePress() {
  if (!eventSystemService->IsEnabled()) return;
  // A handler that returns true may deregister itself during the call, as the loop ends there. One
  // that returns false must still be registered, because the loop steps on from its entry.
  for (const auto& [layer, handler] : handlers)
    if (handler->OnBackButtonPressed()) return;
}

}  // namespace Vexo::Pimlo
