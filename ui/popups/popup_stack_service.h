#pragma once

#include <vector>

#include "app/life/back_button_service.h"
#include "platform/async/task.h"

namespace Vexo::Pimlo {

// How a popup was left.
enum class PopupResult { Undefined, Cancelled, Confirmed, Other };

class IPopupSceneController {
 public:
  virtual ~IPopupSceneController() = default;
  virtual PopupResult Result() const = 0;
  // Ends when the popup is open.
  virtual Platform::Task<> ShowAndAwait() = 0;
};

// What can be heard of the stack. `stackTop` is the popup on top after the change, or none.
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

// The popups that are open or opening, the newest on top. It gets the back key and hands it to that one.
// Who begins or ceases to listen while others are being told does so when all have been.
class PopupStackService final : public IBackButtonHandler {
 public:
  void Inject(Platform::Injector& i) { i(backButtonService); }
  void Init();

  void AddToStack(IPopupSceneController& popup);
  void RemoveFromStack(IPopupSceneController& popup);
  bool IsOnStack(const IPopupSceneController& popup) const;
  IPopupSceneController* StackTop() const { return popupStack.empty() ? nullptr : popupStack.back(); }

  // The listener hears nothing more from the moment the lifetime ends, even in the middle of a notification.
  void Register(Platform::Lifetime& lifetime, IPopupStackListener& listener);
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
