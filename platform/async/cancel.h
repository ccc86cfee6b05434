#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>

namespace Vexo::Platform {

struct CancelState {
  bool cancelled = false;
  std::uint64_t lastId = 0;
  std::map<std::uint64_t, std::function<void()>> callbacks;
};

// Keeps a callback registered for as long as it lives.
class [[nodiscard]] CancelRegistration {
 public:
  CancelRegistration() = default;
  CancelRegistration(std::weak_ptr<CancelState> state, std::uint64_t id) : state(std::move(state)), id(id) {}
  CancelRegistration(CancelRegistration&& other) noexcept { *this = std::move(other); }
  CancelRegistration& operator=(CancelRegistration&& other) noexcept;
  ~CancelRegistration();

 private:
  std::weak_ptr<CancelState> state;
  std::uint64_t id = 0;
};

// Handed to waits, loads and tweens, which end with `Cancelled` when its source is cancelled. A fresh one is
// never cancelled.
class CancelToken {
 public:
  CancelToken() = default;
  explicit CancelToken(std::shared_ptr<CancelState> state) : state(std::move(state)) {}

  bool IsCancelled() const { return state && state->cancelled; }
  // Throws `Cancelled` if it is.
  void Check() const;
  // Called once; at once when it is cancelled already.
  CancelRegistration OnCancel(std::function<void()> callback) const;

 private:
  std::shared_ptr<CancelState> state;
};

// One source may serve several operations. Cancelling again does nothing.
class CancelSource {
 public:
  CancelToken Token() const { return CancelToken(state); }
  bool IsCancelled() const { return state->cancelled; }
  void Cancel();

 private:
  std::shared_ptr<CancelState> state = std::make_shared<CancelState>();
};

}  // namespace Vexo::Platform
