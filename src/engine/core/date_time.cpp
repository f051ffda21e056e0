/*
 * Converts between a count of milliseconds since 1970 and calendar fields or text. Splitting into
 * fields rounds down to the day first, so moments before 1970 work like later ones. parts() and
 * addSeconds() hold the moment within years 1 to 9999, while fromParts() takes its fields
 * unchecked; parse() therefore checks them before calling it.
 */
#include "engine/core/date_time.h"

#include <algorithm>
#include <array>
#include <chrono>
#include <cmath>

#include "engine/core/text.h"

namespace engine {
namespace {

constexpr std::int64_t kDay = 86'400'000;
// Years 1 to 9999: what four digits can show.
constexpr std::int64_t kFirst = -62'135'596'800'000;
constexpr std::int64_t kLast = 253'402'300'799'999;

std::int64_t floorDay(std::int64_t milliseconds) {
  // Division cuts toward zero, so negative counts are rounded away from it by hand: -1 gives day
  // -1, and so does -86400000, exactly one day.
  return milliseconds >= 0 ? milliseconds / kDay : -((-milliseconds + kDay - 1) / kDay);
}

// Expects the text to reach at least to the given place; parse() has checked the length before.
// Signs and spaces are refused.
std::optional<int> digits(std::string_view text, std::size_t at, std::size_t count) {
  int value = 0;
  for (char c : text.substr(at, count)) {
    if (c < '0' || c > '9') return std::nullopt;
    value = value * 10 + (c - '0');
  }
  return value;
}

}  // namespace

// Fields beyond their range carry over: month 13 of 2023 is January 2024, and day 0 is the last
// day of the month before.
DateTime DateTime::fromParts(const Parts& parts) {
  namespace chrono = std::chrono;
  const auto month = chrono::year(parts.year) / chrono::January + chrono::months(parts.month - 1);
  const std::int64_t days = chrono::sys_days(month / 1).time_since_epoch().count() + parts.day - 1;
  const std::int64_t seconds = parts.hour * std::int64_t{3600} + parts.minute * std::int64_t{60} + parts.second;
  return {days * kDay + seconds * 1000 + parts.millisecond};
}

std::optional<DateTime> DateTime::parse(std::string_view text) {
  constexpr std::string_view kShape = "0000-00-00 00:00:00";
  if (text.size() != kShape.size()) return std::nullopt;
  for (std::size_t i = 0; i < kShape.size(); ++i) {
    // A 0 in the shape stands for a digit, which is left to digits(); the separators must match
    // exactly.
    if (kShape[i] != '0' && text[i] != kShape[i]) return std::nullopt;
  }
  const std::array fields{digits(text, 0, 4),  digits(text, 5, 2),  digits(text, 8, 2),
                          digits(text, 11, 2), digits(text, 14, 2), digits(text, 17, 2)};
  if (std::ranges::any_of(fields, [](const auto& field) { return !field; })) return std::nullopt;
  const Parts parts{*fields[0], *fields[1], *fields[2], *fields[3], *fields[4], *fields[5], 0};
  // ok() refuses days such as February 30, which fromParts() would quietly turn into a day in
  // March.
  const auto day = std::chrono::year(parts.year) / parts.month / parts.day;
  if (parts.year < 1 || !day.ok() || parts.hour > 23 || parts.minute > 59 || parts.second > 59) return std::nullopt;
  return fromParts(parts);
}

DateTime::Parts DateTime::parts() const {
  const std::int64_t moment = std::clamp(milliseconds, kFirst, kLast);
  const std::int64_t days = floorDay(moment);
  const std::chrono::year_month_day day{std::chrono::sys_days(std::chrono::days(days))};
  // From 0 to 86399999, since the day was rounded down, so it fits an int. One millisecond before
  // 1970 is day -1 with rest 86399999, shown as 23:59:59.999.
  const int rest = static_cast<int>(moment - days * kDay);
  return {static_cast<int>(day.year()),
          static_cast<int>(static_cast<unsigned>(day.month())),
          static_cast<int>(static_cast<unsigned>(day.day())),
          rest / 3'600'000,
          rest / 60'000 % 60,
          rest / 1000 % 60,
          rest % 1000};
}

DateTime DateTime::date() const { return {floorDay(milliseconds) * kDay}; }

DateTime DateTime::addSeconds(double seconds) const {
  if (std::isnan(seconds)) return *this;
  const double limit = static_cast<double>(kLast - kFirst);
  // Limited before the cast, because a double too large for the integer, or an infinite one, can't
  // be converted. The limit is the whole span of years, so no reachable moment is lost, and the
  // sum below can't overflow.
  const auto added = static_cast<std::int64_t>(std::clamp(std::round(seconds * 1000.0), -limit, limit));
  return {std::clamp(std::clamp(milliseconds, kFirst, kLast) + added, kFirst, kLast)};
}

std::string DateTime::format(std::string_view pattern) const {
  const Parts now = parts();
  std::string result;
  for (std::size_t i = 0; i < pattern.size();) {
    const char letter = pattern[i];
    // A run of one letter is one field and its length the width: "HH:mm" falls into HH, the colon
    // and mm. There is no escape, so these letters are replaced inside words, too.
    std::size_t end = i;
    while (end < pattern.size() && pattern[end] == letter) ++end;
    const int width = static_cast<int>(end - i);
    switch (letter) {
      case 'y':
        result += width == 2 ? padded(now.year % 100, 2) : padded(now.year, width);
        break;
      case 'M':
        result += padded(now.month, width);
        break;
      case 'd':
        result += padded(now.day, width);
        break;
      case 'H':
        result += padded(now.hour, width);
        break;
      case 'm':
        result += padded(now.minute, width);
        break;
      case 's':
        result += padded(now.second, width);
        break;
      default:
        result.append(pattern.substr(i, end - i));
    }
    i = end;
  }
  return result;
}

}  // namespace engine
