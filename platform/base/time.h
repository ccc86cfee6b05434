#pragma once

#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "platform/base/enumeration.h"

namespace Vexo {

// DateTime is a moment, and Span is a length of time. The current time comes from a Clock.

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

// A moment, counted from the year 1 in the same steps as Span. `kind` says whether it is UTC or local time,
// and comparisons ignore it. The default value means "not set".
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

  // Returns ISO 8601, such as "2026-12-26T08:00:00Z". A local time ends with its offset, and an unspecified
  // one has no suffix. A moment outside the years 1 to 9999 is written as the first or last of them, since no
  // other could be read back.
  std::string Text() const;
  // A text with an offset is converted to UTC.
  static std::optional<DateTime> Parse(std::string_view text);
};

// These convert with the device's time zone, which comes from the environment variable TZ.
DateTime ToLocal(DateTime utc);
DateTime ToUtc(DateTime local);

}  // namespace Vexo
