#include "platform/async/guard.h"

#include "platform/base/error.h"
#include "platform/base/log.h"

namespace Vexo {

void ReportUncaught(const std::exception_ptr& error) noexcept {
  if (IsCancellation(error)) return;
  try {
    LogException(error);
  } catch (...) {  // a listener of the log failed: there is nobody left to tell
  }
}

bool IsCancellation(const std::exception_ptr& error) noexcept {
  try {
    std::rethrow_exception(error);
  } catch (const Cancelled&) {
    return true;
  } catch (...) {
    return false;
  }
}

}  // namespace Vexo
