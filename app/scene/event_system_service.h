#pragma once

#include <set>

#include "app/core/type_claim_boolean.h"
#include "platform/async/run.h"
#include "platform/canvas/forward.h"

namespace Vexo::Pimlo {

// The input gate for all touches and the back key. It is open unless somebody claims it closed. A flow that
// wants the player to wait holds a guard, which releases its claim on every way out:
//
//   const OnLeave blocked = eventSystemService->BlockInput();
class IEventSystemService {
 public:
  virtual ~IEventSystemService() = default;

  virtual void Init(Touches* eventSystem) = 0;
  // Each guard is a claim of its own.
  virtual OnLeave BlockInput() = 0;
  // Forgets all claims.
  virtual void Clear() = 0;
  // Opens the gate whatever is claimed, now or later, until this is called with false. An error screen needs
  // that, since the flow that it has interrupted may go on beneath it.
  virtual void KeepOpen(bool isKeptOpen) = 0;
  // Closes or opens the gate directly. It does not open while somebody claims it closed.
  virtual void Enable(bool isEnabled) = 0;
  // Use this for a claim that is made in one place and released in another: false claims, and true releases.
  // One release undoes all claims of the same type.
  virtual void Enable(std::type_index source, bool isEnabled) = 0;
  template <class Source>
  void Enable(bool isEnabled) {
    Enable(typeid(Source), isEnabled);
  }
  virtual bool IsEnabled() const = 0;
};

class EventSystemService final : public IEventSystemService {
 public:
  using IEventSystemService::Enable;
  void Init(Touches* eventSystem) override;
  OnLeave BlockInput() override;
  void Clear() override;
  void KeepOpen(bool isKeptOpen) override;
  void Enable(bool isEnabled) override;
  void Enable(std::type_index source, bool isEnabled) override;
  bool IsEnabled() const override;

 private:
  Touches* eventSystem = nullptr;  // null until the start-up has set it
  TypeClaimBoolean isDisabled;
  std::set<int> guards;
  int lastGuard = 0;
  bool isKeptOpen = false;
};

}  // namespace Vexo::Pimlo
