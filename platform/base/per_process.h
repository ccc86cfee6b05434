#pragma once

#include <optional>

namespace Vexo::Platform {

// The few values that outlive the in-app restart live in these and never in a plain static: a headless run
// that begins a new process resets them all. Declare them at namespace scope.
class PerProcessValue {
 public:
  static void ResetAll();

 protected:
  PerProcessValue();
  ~PerProcessValue() = default;
  PerProcessValue(const PerProcessValue&) = delete;
  PerProcessValue& operator=(const PerProcessValue&) = delete;
  virtual void Reset() = 0;

 private:
  PerProcessValue* next;
};

template <class T>
class PerProcess final : PerProcessValue {
 public:
  T& operator*() { return Get(); }
  T* operator->() { return &Get(); }

 private:
  T& Get() {
    if (!value) value.emplace();
    return *value;
  }
  void Reset() override { value.reset(); }

  std::optional<T> value;
};

}  // namespace Vexo::Platform
