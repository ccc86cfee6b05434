#pragma once

#include "platform/device/clock.h"
#include "platform/inject/injector.h"

namespace Vexo::Pimlo {

// The game's clock. Timers, expiry dates and daily events all use it, so the debug menu can move the whole
// game through time at once.
class TimeService {
 public:
  void Inject(Injector& i) { i(clock); }

  DateTime UtcNow() const { return clock->UtcNow() + offset; }
  DateTime LocalNow() const { return clock->LocalNow() + offset; }
  // Returns the local midnight that began the player's day, with the kind `Unspecified`.
  DateTime GetLocalToday() const;
  // Returns the midnight that ends the player's day, in UTC.
  DateTime NextMidNight() const;
  // Moves a date into the current year. 29 February may become the 28th.
  DateTime ConvertToCurrentLocalYear(DateTime dateTime) const;
  // Returns the next time that it is this hour for the player, in UTC.
  DateTime GetNextLoginOfferDate(int startHour) const;

  // Returns a period that the configuration gives in hours. Whoever means "never" writes a number so large
  // that no date could hold the end, so it is limited to a hundred years.
  static Span Period(int hours);
  // Returns the end of a running timer. After the clock was ahead for a while, a saved end may lie much later
  // than one period from now; the timer then begins anew.
  DateTime WithinReach(DateTime timerEnd, Span period) const;

  // Shifts the clock for debugging, until the next restart.
  void AddTimeOffset(int minutes) { offset = offset + Span::Minutes(minutes); }

 private:
  Clock* clock = nullptr;
  Span offset;
};

}  // namespace Vexo::Pimlo
