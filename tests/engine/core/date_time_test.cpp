/*
 * Checks parsing, formatting and arithmetic on DateTime by going through text both ways. Moments
 * come mostly from parse(), are shifted by the add methods, and are compared as formatted text, so
 * a fault in parse() or format() can also show up in the arithmetic tests.
 */
#include "engine/core/date_time.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(DateTime, FormatsEveryPatternInUse) {
  const DateTime moment = *DateTime::parse("2022-02-03 04:05:06");
  const std::pair<const char*, const char*> kCases[] = {
      {"yyyy-MM-dd HH:mm:ss", "2022-02-03 04:05:06"},
      {"yyyy-MM-dd", "2022-02-03"},
      {"yyyyMMddHH", "2022020304"},
      {"yyyyMMdd_HHmmss", "20220203_040506"},
      {"yyyy.MM.dd HH:mm", "2022.02.03 04:05"},
      {"M/d yy", "2/3 22"},
  };
  for (const auto& [pattern, text] : kCases) EXPECT_EQ(moment.format(pattern), text);
}

TEST(DateTime, RefusesWhatIsNoDate) {
  for (const char* text :
       {"", "2022-02-03", "2022-02-30 00:00:00", "2022-13-01 00:00:00", "2022-01-01 24:00:00", "2022-01-01T00:00:00",
        "2022-01-01 00:00:00 ", "2022-01-0x 00:00:00", "0000-01-01 00:00:00", "2022--1-01 00:00:00"}) {
    EXPECT_FALSE(DateTime::parse(text)) << text;
  }
}

TEST(DateTime, CountsAcrossCalendarBorders) {
  const DateTime leap = *DateTime::parse("2024-02-28 23:59:59");
  EXPECT_EQ(leap.addSeconds(1).format(), "2024-02-29 00:00:00");
  EXPECT_EQ(leap.addDays(2).format("yyyy-MM-dd"), "2024-03-01");
  // 28 February is day 59 of the year, so going 59 days back passes 1 January and lands on the
  // last day of 2023.
  EXPECT_EQ(leap.addHours(-24 * 59).format("yyyy-MM-dd"), "2023-12-31");
  EXPECT_DOUBLE_EQ(leap.addDays(1.5).secondsSince(leap), 129600.0);
  const DateTime old = *DateTime::parse("1969-12-31 06:00:00");
  // Before 1970 a count of seconds is negative, and rounding it toward zero would give 1970-01-01.
  EXPECT_EQ(old.date().format(), "1969-12-31 00:00:00");
}

TEST(DateTime, StaysInsideTheCalendar) {
  // Shifts too large for the calendar stop at its first or last day.
  EXPECT_EQ(DateTime().addDays(1e300).format("yyyy-MM-dd"), "9999-12-31");
  EXPECT_EQ(DateTime().addDays(-1e300).format("yyyy-MM-dd"), "0001-01-01");
  EXPECT_EQ(DateTime{INT64_MAX}.format("yyyy"), "9999");
  EXPECT_EQ(DateTime{INT64_MIN}.format("yyyy"), "0001");
}

}  // namespace
}  // namespace engine
