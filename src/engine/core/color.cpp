/*
 * Converts colours between float channels from 0 to 1, bytes, and hexadecimal text. Text goes
 * through bytes both ways, so finer shades are rounded to 256 steps. Writing leaves out alpha, and
 * a colour read back from such text is opaque.
 */
#include <charconv>
#include <cmath>
#include <cstdint>

#include "engine/core/math.h"

namespace engine {

// Clamped first, because converting a float outside the byte's range is undefined.
std::uint8_t colorByte(float channel) { return static_cast<std::uint8_t>(std::nearbyint(clamp01(channel) * 255.0f)); }

Color32 toColor32(const Color& color) {
  return {colorByte(color.r), colorByte(color.g), colorByte(color.b), colorByte(color.a)};
}

Color toColor(Color32 color) {
  return {static_cast<float>(color.r) / 255.0f, static_cast<float>(color.g) / 255.0f,
          static_cast<float>(color.b) / 255.0f, static_cast<float>(color.a) / 255.0f};
}

Color parseColor(std::string_view text, const Color& fallback) {
  if (!text.empty() && text.front() == '#') text.remove_prefix(1);
  if (text.size() != 6 && text.size() != 8) return fallback;
  std::uint32_t value = 0;
  const char* end = text.data() + text.size();
  const auto read = std::from_chars(text.data(), end, value, 16);
  // from_chars stops at the first bad character without an error, so "12345G" is caught only by
  // where it stopped.
  if (read.ec != std::errc() || read.ptr != end) return fallback;
  // Brings both lengths to one layout with alpha lowest: FF8000 becomes FF8000FF.
  if (text.size() == 6) value = value << 8 | 0xffu;
  const auto channel = [value](int shift) { return static_cast<std::uint8_t>(value >> shift); };
  return toColor({channel(24), channel(16), channel(8), channel(0)});
}

std::string colorText(const Color& color) {
  constexpr char kDigits[] = "0123456789ABCDEF";
  const Color32 bytes = toColor32(color);
  std::string text;
  for (std::uint8_t byte : {bytes.r, bytes.g, bytes.b}) {
    text += kDigits[byte >> 4];
    text += kDigits[byte & 15];
  }
  return text;
}

}  // namespace engine
