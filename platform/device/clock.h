#pragma once

#include <chrono>

#include "platform/base/time.h"

namespace Vexo {

// Tells the date, which the player can change, and the time since the process started, which nobody can. The
// game reads no other clock, so tests can control time through this one.
class Clock {
 public:
  virtual ~Clock() = default;

  virtual DateTime UtcNow() const = 0;
  // The seconds since the process started, including those in the background.
  virtual double RealTime() const = 0;
  DateTime LocalNow() const { return ToLocal(UtcNow()); }
};

class SystemClock final : public Clock {
 public:
  DateTime UtcNow() const override;
  double RealTime() const override;

 private:
  std::chrono::steady_clock::time_point start = std::chrono::steady_clock::now();
};

// A clock for tests and tools that only moves when it is told to.
class SteppedClock final : public Clock {
 public:
  explicit SteppedClock(DateTime utc) : start(utc) {}

  DateTime UtcNow() const override { return start + Span::Seconds(realTime + 1e-7); }
  double RealTime() const override { return realTime; }

  void Step(double seconds) { realTime += seconds; }
  // Changes the date as a player can in the device's settings. RealTime stays the same.
  void Turn(Span span) { start = start + span; }

 private:
  DateTime start;
  double realTime = 0;
};

}  // namespace Vexo
