/*
 * Derives dates from the shifted clock. Day boundaries are worked out in the player's local time
 * and converted to UTC at the end, so they follow the local calendar.
 */
#include "app/core/time_service.h"

#include <algorithm>

namespace Vexo::Pimlo {

DateTime TimeService::GetLocalToday() const {
  DateTime today = LocalNow().Date();
  today.kind = TimeKind::Unspecified;
  return today;
}

DateTime TimeService::NextMidNight() const { return ToUtc(LocalNow().Date() + Span::Days(1)); }

DateTime TimeService::ConvertToCurrentLocalYear(DateTime dateTime) const {
  CalendarTime calendar = dateTime.Calendar();
  calendar.year = GetLocalToday().Calendar().year;
  const DateTime moved = DateTime::Of(calendar, dateTime.kind) + Span{dateTime.ticks % Span::perSecond};
  // 29 February 2024 moved to 2025 lands on 1 March; the changed month reveals this, and one day
  // less gives 28 February.
  return moved.Calendar().month == calendar.month ? moved : moved - Span::Days(1);
}

DateTime TimeService::GetNextLoginOfferDate(int startHour) const {
  // With a start hour of 9, 08:59 gives today at 9, but 09:00 already gives tomorrow.
  const int days = LocalNow().Calendar().hour >= startHour ? 1 : 0;
  return ToUtc(GetLocalToday() + Span::Days(days) + Span::Hours(startHour));
}

Span TimeService::Period(int hours) { return Span::Hours(std::clamp(hours, 0, 100 * 365 * 24)); }

DateTime TimeService::WithinReach(DateTime timerEnd, Span period) const {
  return std::min(timerEnd, UtcNow() + period);
}

}  // namespace Vexo::Pimlo
