#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>

namespace Vexo {

// A CancelSource cancels waits, loads and tweens. Its owner passes the source's CancelToken to each of them.

// The state that a source shares with its tokens.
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

// Tells an operation that it is no longer wanted: the operation ends with `Cancelled` when the token's source
// is cancelled. A default-constructed token is never cancelled.
class CancelToken {
 public:
  CancelToken() = default;
  explicit CancelToken(std::shared_ptr<CancelState> state) : state(std::move(state)) {}

  bool IsCancelled() const { return state && state->cancelled; }
  // Throws `Cancelled` if the token is cancelled.
  void Check() const;
  // The callback is called once. If the token is already cancelled, it is called immediately.
  CancelRegistration OnCancel(std::function<void()> callback) const;

 private:
  std::shared_ptr<CancelState> state;
};

// Cancels all operations that were given its token. A second `Cancel` does nothing.
class CancelSource {
 public:
  CancelToken Token() const { return CancelToken(state); }
  bool IsCancelled() const { return state->cancelled; }
  void Cancel();

 private:
  std::shared_ptr<CancelState> state = std::make_shared<CancelState>();
};

}  // namespace Vexo
