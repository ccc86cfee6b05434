#pragma once

#include <optional>

namespace Vexo {

// PerProcess<T> holds a value that outlives the in-app restart, and this is its base class. Use it instead of
// a plain static, because a test that simulates a new process resets all such values. Declare them at
// namespace scope.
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

}  // namespace Vexo
