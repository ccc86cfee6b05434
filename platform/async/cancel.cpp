/*
 * Shares one state between a source, its tokens and its registrations, so that cancelling calls
 * the registered callbacks in the order of their ids.
 */
#include "platform/async/cancel.h"

#include "platform/async/guard.h"
#include "platform/base/error.h"

namespace Vexo {

CancelRegistration& CancelRegistration::operator=(CancelRegistration&& other) noexcept {
  state.swap(other.state);
  std::swap(id, other.id);
  return *this;
}

CancelRegistration::~CancelRegistration() {
  if (const auto source = state.lock()) source->callbacks.erase(id);
}

void CancelToken::Check() const {
  if (IsCancelled()) throw Cancelled();
}

CancelRegistration CancelToken::OnCancel(std::function<void()> callback) const {
  if (!state) return {};
  if (state->cancelled) {
    callback();
    return {};
  }
  state->callbacks.emplace(++state->lastId, std::move(callback));
  return {state, state->lastId};
}

void CancelSource::Cancel() {
  // A callback may destroy this source, so the state is held here.
  const std::shared_ptr<CancelState> kept = state;
  kept->cancelled = true;
  while (!kept->callbacks.empty()) {
    // It is taken out before the call, so a callback may remove other registrations, which are
    // then not called.
    const auto first = kept->callbacks.extract(kept->callbacks.begin());
    Guard(first.mapped());
  }
}

}  // namespace Vexo
