#include "ui/popups/popup_stack_service.h"

#include <fmt/format.h>

#include <algorithm>

#include "app/core/list_helpers.h"
#include "platform/async/run.h"
#include "platform/base/log.h"

namespace Vexo::Pimlo {

void PopupStackService::Init() { backButtonService->Register(*this, BackButtonLayer::popups); }

void PopupStackService::AddToStack(IPopupSceneController& popup) {
  popupStack.push_back(&popup);
  Notify(popupStack.size() - 1, nullptr);
}

void PopupStackService::RemoveFromStack(IPopupSceneController& popup) {
  const std::size_t previousCount = popupStack.size();
  const auto found = std::find(popupStack.begin(), popupStack.end(), &popup);
  if (found != popupStack.end()) popupStack.erase(found);
  Notify(previousCount, &popup);
}

bool PopupStackService::IsOnStack(const IPopupSceneController& popup) const {
  return std::find(popupStack.begin(), popupStack.end(), &popup) != popupStack.end();
}

template <class Listener, class Call>
static void Tell(IPopupStackListener* listener, bool applies, Call call) {
  if (!applies) return;
  if (auto* fitting = dynamic_cast<Listener*>(listener)) call(*fitting);
}

void PopupStackService::Notify(std::size_t previousCount, IPopupSceneController* removedPopup) {
  const std::size_t count = popupStack.size();
  IPopupSceneController* top = StackTop();
  transactionCounter++;
  const OnLeave settle([this] { EndTransaction(); });  // also when a listener fails
  for (std::size_t i = listeners.size(); i > 0; i--) {
    IPopupStackListener* const& one = listeners[i - 1];
    Tell<IStackRemovedListener>(one, count < previousCount,
                                [&](auto& l) { l.OnRemovedFromStack(top, *removedPopup); });
    Tell<IStackAddedListener>(one, count > previousCount, [&](auto& l) { l.OnAddedToStack(top); });
    Tell<IStackChangedListener>(one, true, [&](auto& l) { l.OnStackChanged(top); });
    Tell<IFirstPopupOnStackListener>(one, previousCount == 0 && count > 0,
                                     [](auto& l) { l.OnFirstPopupOnStack(); });
    Tell<IEmptyStackListener>(one, previousCount > 0 && count == 0, [](auto& l) { l.OnEmptyStack(); });
  }
}

void PopupStackService::EndTransaction() {
  if (--transactionCounter > 0) return;
  std::erase(listeners, nullptr);
  for (IPopupStackListener* removed : std::exchange(removedListeners, {})) std::erase(listeners, removed);
  for (IPopupStackListener* added : std::exchange(addedListeners, {})) listeners.push_back(added);
}

void PopupStackService::Register(Lifetime& lifetime, IPopupStackListener& listener) {
  Register(listener);
  lifetime.OnEnd([this, ended = &listener] {
    std::erase(addedListeners, ended);
    std::ranges::replace(listeners, ended, nullptr);
    if (transactionCounter == 0) std::erase(listeners, nullptr);
  });
}

void PopupStackService::Register(IPopupStackListener& listener) {
  if (std::find(listeners.begin(), listeners.end(), &listener) != listeners.end())
    return LogWarning(
        fmt::format("You trying to add '{}' twice to the PopupStackService", TypeName(typeid(listener))));
  TryAddSingle(transactionCounter == 0 ? listeners : addedListeners, &listener);
}

void PopupStackService::Deregister(IPopupStackListener& listener) {
  if (transactionCounter == 0)
    std::erase(listeners, &listener);
  else
    TryAddSingle(removedListeners, &listener);
}

bool PopupStackService::OnBackButtonPressed() {
  auto* top = dynamic_cast<IBackButtonHandler*>(StackTop());
  return top && top->OnBackButtonPressed();
}

}  // namespace Vexo::Pimlo
