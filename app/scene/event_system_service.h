#pragma once

#include "app/core/type_claim_boolean.h"

namespace Vexo::Platform {
class Touches;
}

namespace Vexo::Pimlo {

// The gate of all touches. Whoever wants the player to wait claims it closed, under a type of his choice,
// mostly his own; it opens again when no claim is left. One release undoes all claims of its type.
class IEventSystemService {
 public:
  virtual ~IEventSystemService() = default;

  virtual void Init(Platform::Touches* eventSystem) = 0;
  // Forgets all claims.
  virtual void Clear() = 0;
  // Opens only while nobody claims it closed.
  virtual void Enable(bool isEnabled) = 0;
  // False claims, true releases.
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
  void Init(Platform::Touches* eventSystem) override;
  void Clear() override;
  void Enable(bool isEnabled) override;
  void Enable(std::type_index source, bool isEnabled) override;
  bool IsEnabled() const override;

 private:
  Platform::Touches* eventSystem = nullptr;  // none before the start-up has set it
  TypeClaimBoolean isDisabled;
};

}  // namespace Vexo::Pimlo
