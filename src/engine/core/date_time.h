#pragma once

#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// A moment as a calendar shows it, without a zone: who makes it knows whether it is local or UTC.
struct DateTime {
  std::int64_t milliseconds = 0;  // since 1970-01-01 00:00:00

  struct Parts {
    int year = 1970, month = 1, day = 1, hour = 0, minute = 0, second = 0, millisecond = 0;
  };

  static DateTime fromParts(const Parts& parts);
  static std::optional<DateTime> parse(std::string_view text);  // "yyyy-MM-dd HH:mm:ss"

  Parts parts() const;
  DateTime date() const;  // midnight of this day
  DateTime addSeconds(double seconds) const;
  DateTime addHours(double hours) const { return addSeconds(hours * 3600.0); }
  DateTime addDays(double days) const { return addSeconds(days * 86400.0); }
  double secondsSince(DateTime earlier) const {
    return static_cast<double>(milliseconds - earlier.milliseconds) / 1000.0;
  }
  // Letters as in "yyyy.MM.dd HH:mm:ss"; everything else is copied.
  std::string format(std::string_view pattern = "yyyy-MM-dd HH:mm:ss") const;

  friend auto operator<=>(const DateTime&, const DateTime&) = default;
};

}  // namespace engine
