/*
 * Checks local days, offer hours and yearly dates of TimeService at a fixed moment, 22:29 on 18
 * April 2023 in Berlin.
 */
#include "app/core/time_service.h"

#include <gtest/gtest.h>

#include "platform/headless/headless.h"

namespace Vexo::Pimlo {

class TimeTest : public testing::Test {
 protected:
  // Two hours ahead of UTC since three weeks.
  Headless app{{.zone = "Europe/Berlin", .start = *DateTime::Parse("2023-04-18T20:29:00Z")}};
  std::shared_ptr<TimeService> time = Run::Current().Get<Container>().Create<TimeService>();
};

TEST_F(TimeTest, OneOffsetMovesClockAndCalendar) {
  EXPECT_EQ(time->LocalNow() - time->UtcNow(), Span::Hours(2));
  EXPECT_EQ(time->GetLocalToday().Text(), "2023-04-18T00:00:00");
  EXPECT_EQ(time->NextMidNight().Text(), "2023-04-18T22:00:00Z");
  // 22:29 and 91 minutes make exactly midnight. The new day has begun, and the next midnight is
  // the one after it, not the present moment.
  time->AddTimeOffset(91);
  EXPECT_EQ(time->UtcNow() - app.clock.UtcNow(), Span::Minutes(91));
  EXPECT_EQ(time->GetLocalToday().Text(), "2023-04-19T00:00:00");
  EXPECT_EQ(time->NextMidNight().Text(), "2023-04-19T22:00:00Z");
}

TEST_F(TimeTest, OffersComeAtTheirHour) {
  // Hours are local. At 22:29 the offer of 22 o'clock has passed and comes tomorrow, while that of
  // 23 o'clock is still due today.
  EXPECT_EQ(time->GetNextLoginOfferDate(0).Text(), "2023-04-18T22:00:00Z");
  EXPECT_EQ(time->GetNextLoginOfferDate(22).Text(), "2023-04-19T20:00:00Z");
  EXPECT_EQ(time->GetNextLoginOfferDate(23).Text(), "2023-04-18T21:00:00Z");
}

TEST_F(TimeTest, DatesComeBackEveryYear) {
  const auto thisYear = [&](std::string_view date) {
    return time->ConvertToCurrentLocalYear(*DateTime::Parse(date)).Text();
  };
  // 2023 has no 29 February, so the day falls back to the 28th. Time, fraction and zone stay as
  // they were.
  EXPECT_EQ(thisYear("2020-02-29T10:30:00.5"), "2023-02-28T10:30:00.5");
  EXPECT_EQ(thisYear("2031-12-31T23:59:59Z"), "2023-12-31T23:59:59Z");
}

}  // namespace Vexo::Pimlo
