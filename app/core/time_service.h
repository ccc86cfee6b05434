#pragma once

#include "platform/device/clock.h"
#include "platform/inject/injector.h"

namespace Vexo::Pimlo {

// The one clock of the game. Timers, expiries and the plans of a day all go by it, so that whoever debugs can
// move the whole game through time at once.
class TimeService {
 public:
  void Inject(Platform::Injector& i) { i(clock); }

  Platform::DateTime UtcNow() const { return clock->UtcNow() + offset; }
  Platform::DateTime LocalNow() const { return clock->LocalNow() + offset; }
  // The midnight that began the player's day. It has no kind.
  Platform::DateTime GetLocalToday() const;
  // The midnight that ends it, in UTC.
  Platform::DateTime NextMidNight() const;
  // The same day of the present year; 29 February may become the 28th.
  Platform::DateTime ConvertToCurrentLocalYear(Platform::DateTime dateTime) const;
  // When it is this hour for the player the next time, in UTC.
  Platform::DateTime GetNextLoginOfferDate(int startHour) const;

  // For debugging, until the next restart.
  void AddTimeOffset(int minutes) { offset = offset + Platform::Span::Minutes(minutes); }

 private:
  Platform::Clock* clock = nullptr;
  Platform::Span offset;
};

}  // namespace Vexo::Pimlo
