// How numbers are read from texts and written into them.
#include <algorithm>
#include <charconv>
#include <cmath>

#include "engine/core/text.h"

namespace engine {
namespace {

// The whole text, apart from outer space, must be the number: "12x" and an empty text give
// nothing.
template <class Number>
std::optional<Number> parseWhole(std::string_view text) {
  text = trim(text);
  // from_chars accepts no leading plus. The plus of "+-5" stays, so that this text is refused.
  if (text.size() > 1 && text[0] == '+' && text[1] != '-') text.remove_prefix(1);
  Number value{};
  const char* end = text.data() + text.size();
  const auto read = std::from_chars(text.data(), end, value);
  if (read.ec != std::errc() || read.ptr != end) return std::nullopt;
  return value;
}

// Works leftwards from the point, so that earlier places stay valid: "-1234567.5" becomes
// "-1234,567.5", then "-1,234,567.5".
std::string groupDigits(std::string text) {
  const std::size_t first = text.starts_with('-') ? 1 : 0;
  std::size_t at = std::min(text.find('.'), text.size());
  while (at > first + 3) {
    at -= 3;
    text.insert(at, 1, ',');
  }
  return text;
}

// Adds one to a row of decimal digits.
void countUp(std::string& digits) {
  for (auto digit = digits.rbegin(); digit != digits.rend(); ++digit) {
    if (*digit != '9') {
      ++*digit;
      return;
    }
    *digit = '0';
  }
  // Only nines get here: 999 has become 000 and now 1000.
  digits.insert(digits.begin(), '1');
}

}  // namespace

std::optional<std::int64_t> parseInt(std::string_view text) { return parseWhole<std::int64_t>(text); }

std::optional<float> parseFloat(std::string_view text) {
  const auto value = parseWhole<float>(text);
  // from_chars also reads "inf" and "nan", which count as unreadable here.
  return value && std::isfinite(*value) ? value : std::nullopt;
}

std::optional<double> parseDouble(std::string_view text) {
  const auto value = parseWhole<double>(text);
  return value && std::isfinite(*value) ? value : std::nullopt;
}

std::string grouped(std::int64_t value) { return groupDigits(std::to_string(value)); }
std::string grouped(double value, int decimals) { return groupDigits(fixedDecimals(value, decimals)); }

std::string fixedDecimals(double value, int decimals) {
  if (!std::isfinite(value)) value = 0;
  decimals = std::clamp(decimals, 0, 15);
  // People round 1.005 up although its nearest double lies below: so round the decimal form of
  // fifteen digits, halves away from zero.
  char buffer[32];
  const auto written =
      std::to_chars(buffer, buffer + sizeof buffer, std::abs(value), std::chars_format::scientific, 14);
  const std::string_view scientific(buffer, static_cast<std::size_t>(written.ptr - buffer));
  const std::size_t mark = scientific.find('e');
  const int exponent = static_cast<int>(parseInt(scientific.substr(mark + 1)).value_or(0));
  std::string digits(1, scientific[0]);
  digits += scientific.substr(2, mark - 2);

  // For 1.005 with two decimals the exponent is 0 and keep is 3: the digits 1005... are cut to
  // 100, the 5 behind rounds them up to 101, and the point makes 1.01.
  const int keep = exponent + 1 + decimals;  // digits left of the cut
  // Below 0 even the first digit lies beyond the rounding place. At 0 it still decides: 0.07 with
  // one decimal gives 0.1.
  if (keep < 0) {
    digits.clear();
  } else if (keep < static_cast<int>(digits.size())) {
    const bool up = digits[static_cast<std::size_t>(keep)] >= '5';
    digits.resize(static_cast<std::size_t>(keep));
    if (up) countUp(digits);
  } else {
    digits.append(static_cast<std::size_t>(keep) - digits.size(), '0');
  }
  // One digit more than the decimals, so that a 0 stands before the point.
  const auto least = static_cast<std::size_t>(decimals) + 1;
  if (digits.size() < least) digits.insert(0, least - digits.size(), '0');
  const bool zero = digits.find_first_not_of('0') == std::string::npos;
  if (decimals > 0) digits.insert(digits.size() - static_cast<std::size_t>(decimals), 1, '.');
  // What rounds to zero loses its minus: -0.001 with two decimals is 0.00.
  return value < 0 && !zero ? "-" + digits : digits;
}

// The sign doesn't count as a digit: -7 with three digits is -007.
std::string padded(std::int64_t value, int digits) {
  std::string text = std::to_string(value);
  const std::size_t sign = value < 0 ? 1 : 0;
  const std::size_t width = static_cast<std::size_t>(std::max(digits, 0)) + sign;
  if (text.size() < width) text.insert(sign, width - text.size(), '0');
  return text;
}

std::string upTo(double value, int decimals) {
  std::string text = fixedDecimals(value, decimals);
  // Without a point the zeros belong to the number: 100 must not become 1.
  if (text.find('.') == std::string::npos) return text;
  text.erase(text.find_last_not_of('0') + 1);
  if (text.back() == '.') text.pop_back();
  return text;
}

std::string hexUpper(std::uint64_t value) {
  std::string text;
  // The body runs once even for 0, which gives "0".
  do {
    text += "0123456789ABCDEF"[value & 15];
    value >>= 4;
  } while (value != 0);
  std::reverse(text.begin(), text.end());
  return text;
}

}  // namespace engine
