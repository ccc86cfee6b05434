#pragma once

#include <exception>

namespace Vexo {

// Guard calls a function and logs its exception, so that one failure does not stop the caller.

// Logs the error as a line of kind Exception. `Cancelled` is not logged.
void ReportUncaught(const std::exception_ptr& error) noexcept;

// Use this for a hook, listener or callback whose failure must not keep the next one from being called.
template <class Function>
void Guard(Function&& function) noexcept {
  try {
    function();
  } catch (...) {
    ReportUncaught(std::current_exception());
  }
}

bool IsCancellation(const std::exception_ptr& error) noexcept;

}  // namespace Vexo
