#include "platform/base/time.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <ctime>

#include "platform/base/version.h"

namespace Vexo {

TEST(DateTime, TextReadsBackAsTheSameMoment) {
  for (const char* text : {"0001-01-01T00:00:00Z", "1970-01-01T00:00:00Z", "2024-02-29T23:59:59Z",
                           "2026-12-26T08:00:00.0000001Z", "2000-12-31T12:00:00", "9999-12-31T23:59:59Z"}) {
    const std::optional<DateTime> time = DateTime::Parse(text);
    ASSERT_TRUE(time) << text;
    EXPECT_EQ(time->Text(), text);
  }
  EXPECT_EQ(DateTime::Parse("1970-01-01T00:00:00Z")->UnixSeconds(), 0);
  EXPECT_EQ(DateTime::Parse("2026-12-26T10:30:00+02:00")->Text(), "2026-12-26T08:30:00Z");
  EXPECT_EQ(DateTime::Parse("2026-12-26")->Text(), "2026-12-26T00:00:00");
  for (const char* text :
       {"", "soon", "2023-02-29T00:00:00Z", "2023-01-01T25:00:00Z", "2023-01-01T00:00:00Zulu"})
    EXPECT_FALSE(DateTime::Parse(text)) << text;
}

// A timer that somebody meant to end "never" must not make the document unreadable that holds it.
TEST(DateTime, AMomentOutOfReachIsWrittenAsTheLastThatCanBeRead) {
  const DateTime now = *DateTime::Parse("2026-12-26T08:00:00Z");
  for (const DateTime far : {now + Span::Hours(99'999'999), now - Span::Hours(99'999'999)}) {
    const std::optional<DateTime> read = DateTime::Parse(far.Text());
    ASSERT_TRUE(read) << far.Text();
    EXPECT_EQ(*read < now, far < now);
  }
}

// Takes the device into another time zone for as long as it lives.
class Zone {
 public:
  explicit Zone(const char* name) {
    if (const char* old = std::getenv("TZ")) before = old;
    Set(name);
  }
  ~Zone() { Set(before ? before->c_str() : nullptr); }

 private:
  static void Set(const char* name) { name ? setenv("TZ", name, 1) : unsetenv("TZ"); }
  std::optional<std::string> before;
};

TEST(DateTime, FollowsTheZonesDaylightSaving) {
  const Zone zone("CET-1CEST,M3.5.0,M10.5.0/3");
  const DateTime summer = *DateTime::Parse("2026-07-01T12:00:00Z");
  const DateTime winter = *DateTime::Parse("2026-01-01T12:00:00Z");
  EXPECT_EQ(ToLocal(summer).Text(), "2026-07-01T14:00:00+02:00");
  EXPECT_EQ(ToLocal(winter).Text(), "2026-01-01T13:00:00+01:00");
  EXPECT_EQ(ToUtc(ToLocal(summer)), summer);
  // On this day the clocks go from 2 to 3.
  const DateTime leftOut = *DateTime::Parse("2026-03-29T02:30:00");
  EXPECT_EQ(ToUtc(leftOut).Text(), "2026-03-29T01:30:00Z");
}

TEST(DateTime, KeepsTheFractionOfASecondThroughAZone) {
  const Zone zone("EST5");
  const DateTime time = *DateTime::Parse("2026-12-26T08:00:00.25Z");
  EXPECT_EQ(ToLocal(time).Text(), "2026-12-26T03:00:00.25-05:00");
  EXPECT_EQ(ToUtc(ToLocal(time)), time);
}

TEST(Version, AnAbsentNumberIsLowerThanZero) {
  EXPECT_LT(*Version::Parse("1.5"), *Version::Parse("1.5.0"));
  EXPECT_GT(*Version::Parse("1.10"), *Version::Parse("1.9.7.3"));
  EXPECT_EQ(Version::Parse("1.5.0")->Text(), "1.5.0");
  for (const char* text : {"", "1", "1.2.3.4.5", "1.x", "1.-2"}) EXPECT_FALSE(Version::Parse(text)) << text;
}

}  // namespace Vexo
