#include "platform/device/clock.h"

namespace Vexo {

DateTime SystemClock::UtcNow() const {
  using Steps = std::chrono::duration<std::int64_t, std::ratio<1, Span::perSecond>>;
  const auto sinceUnix = std::chrono::system_clock::now().time_since_epoch();
  return DateTime::OfUnixSeconds(0) + Span{std::chrono::duration_cast<Steps>(sinceUnix).count()};
}

double SystemClock::RealTime() const {
  return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

}  // namespace Vexo
