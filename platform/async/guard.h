#pragma once

#include <exception>

namespace Vexo::Platform {

// One line of kind Exception in the log, but nothing for `Cancelled`.
void ReportUncaught(const std::exception_ptr& error) noexcept;

// Calls a hook, a listener or a callback whose failure must not keep the next one from its turn.
template <class Function>
void Guard(Function&& function) noexcept {
  try {
    function();
  } catch (...) {
    ReportUncaught(std::current_exception());
  }
}

bool IsCancellation(const std::exception_ptr& error) noexcept;

}  // namespace Vexo::Platform
