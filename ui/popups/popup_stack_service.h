#pragma once

#include <vector>

#include "app/life/back_button_service.h"
#include "platform/async/task.h"

namespace Vexo::Pimlo {

// PopupStackService keeps the stack of open popups, and tells listeners when it changes.

// How the player closed a popup.
enum class PopupResult { Undefined, Cancelled, Confirmed, Other };

class IPopupSceneController {
 public:
  virtual ~IPopupSceneController() = default;
  virtual PopupResult Result() const = 0;
  // Ends when the popup is open.
  virtual Task<> ShowAndAwait() = 0;
};

// The base of the listener interfaces. `stackTop` is the popup on top after the change, or null.
class IPopupStackListener {
 public:
  virtual ~IPopupStackListener() = default;
};
class IStackRemovedListener : public virtual IPopupStackListener {
 public:
  virtual void OnRemovedFromStack(IPopupSceneController* stackTop, IPopupSceneController& removedPopup) = 0;
};
class IStackAddedListener : public virtual IPopupStackListener {
 public:
  virtual void OnAddedToStack(IPopupSceneController* stackTop) = 0;
};
class IStackChangedListener : public virtual IPopupStackListener {
 public:
  virtual void OnStackChanged(IPopupSceneController* stackTop) = 0;
};
class IFirstPopupOnStackListener : public virtual IPopupStackListener {
 public:
  virtual void OnFirstPopupOnStack() = 0;
};
class IEmptyStackListener : public virtual IPopupStackListener {
 public:
  virtual void OnEmptyStack() = 0;
};

// The stack holds the popups that are open or opening, with the newest on top, which gets the back key.
// Listeners that are added or removed during a notification take effect when it is over.
class PopupStackService final : public IBackButtonHandler {
 public:
  void Inject(Injector& i) { i(backButtonService); }
  void Init();

  void AddToStack(IPopupSceneController& popup);
  void RemoveFromStack(IPopupSceneController& popup);
  bool IsOnStack(const IPopupSceneController& popup) const;
  IPopupSceneController* StackTop() const { return popupStack.empty() ? nullptr : popupStack.back(); }

  // The listener is no longer called once the lifetime ends, even in the middle of a notification.
  void Register(Lifetime& lifetime, IPopupStackListener& listener);
  void Register(IPopupStackListener& listener);
  void Deregister(IPopupStackListener& listener);
  bool OnBackButtonPressed() override;

 private:
  void Notify(std::size_t previousCount, IPopupSceneController* removedPopup);
  void EndTransaction();

  std::vector<IPopupSceneController*> popupStack;
  std::vector<IPopupStackListener*> listeners;  // null where a lifetime has ended during a notification
  std::vector<IPopupStackListener*> addedListeners, removedListeners;
  int transactionCounter = 0;  // notifications in progress
  IBackButtonService* backButtonService = nullptr;
};

}  // namespace Vexo::Pimlo
