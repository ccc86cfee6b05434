#pragma once

#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "platform/base/enumeration.h"

namespace Vexo::Platform {

// A length of time in steps of 100 nanoseconds.
struct Span {
  std::int64_t ticks = 0;

  static constexpr std::int64_t perSecond = 10'000'000;
  static Span Seconds(double seconds) { return {static_cast<std::int64_t>(seconds * perSecond)}; }
  static Span Minutes(double minutes) { return Seconds(minutes * 60); }
  static Span Hours(double hours) { return Seconds(hours * 3600); }
  static Span Days(double days) { return Seconds(days * 86400); }

  double TotalSeconds() const { return static_cast<double>(ticks) / perSecond; }
  Span operator+(Span o) const { return {ticks + o.ticks}; }
  Span operator-(Span o) const { return {ticks - o.ticks}; }
  auto operator<=>(const Span&) const = default;
};

ENUMERATION(TimeKind, Plain, Unspecified, Utc, Local);

struct CalendarTime {
  int year = 1, month = 1, day = 1, hour = 0, minute = 0, second = 0;
};

// A moment since the year 1, in the same steps as Span. The kind says whose clock it is read from; it takes
// no part in comparing. A fresh one, the first moment of year 1, means "not set".
struct DateTime {
  std::int64_t ticks = 0;
  TimeKind kind = TimeKind::Unspecified;

  static DateTime Of(const CalendarTime& calendar, TimeKind kind);
  static DateTime OfUnixSeconds(std::int64_t seconds);

  bool IsSet() const { return ticks != 0; }
  CalendarTime Calendar() const;
  DateTime Date() const { return {ticks - ticks % (Span::perSecond * 86400), kind}; }
  std::int64_t UnixSeconds() const;

  DateTime operator+(Span span) const { return {ticks + span.ticks, kind}; }
  DateTime operator-(Span span) const { return {ticks - span.ticks, kind}; }
  Span operator-(DateTime other) const { return {ticks - other.ticks}; }
  bool operator==(const DateTime& other) const { return ticks == other.ticks; }
  auto operator<=>(const DateTime& other) const { return ticks <=> other.ticks; }

  // ISO 8601: "2026-12-26T08:00:00Z"; a local time ends with its offset, a plain one with nothing.
  std::string Text() const;
  // A text with an offset gives the same moment as UTC.
  static std::optional<DateTime> Parse(std::string_view text);
};

// The device's time zone, from the environment's TZ.
DateTime ToLocal(DateTime utc);
DateTime ToUtc(DateTime local);

}  // namespace Vexo::Platform
