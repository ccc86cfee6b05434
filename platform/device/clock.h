#pragma once

#include <chrono>

#include "platform/base/time.h"

namespace Vexo::Platform {

// The device's clock, which the player may set, and the time since the process started, which nobody can.
// Nothing else in the game reads a clock, so that tests can step this one.
class Clock {
 public:
  virtual ~Clock() = default;

  virtual DateTime UtcNow() const = 0;
  // In seconds. Runs on while the game is in the background.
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

class SteppedClock final : public Clock {
 public:
  explicit SteppedClock(DateTime utc) : start(utc) {}

  DateTime UtcNow() const override { return start + Span::Seconds(realTime + 1e-7); }
  double RealTime() const override { return realTime; }

  void Step(double seconds) { realTime += seconds; }
  // As a player does who sets the device's clock.
  void Turn(Span span) { start = start + span; }

 private:
  DateTime start;
  double realTime = 0;
};

}  // namespace Vexo::Platform
