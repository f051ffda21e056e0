/*
 * Reads attributes as text or 32-bit numbers and remembers the first fault instead of stopping.
 * After a fault the caller still gets a value, "" or 0, so it can read on and ask GetFault once
 * before Apply.
 */
#include "shell/server_info/server_attributes.h"

#include <cstdint>
#include <limits>
#include <optional>

#include "engine/core/text.h"

namespace client {

std::string ServerAttributes::Text(std::string_view strName) {
  const std::optional<std::string_view> text = m_kElement.attribute(strName);
  if (!text) Refuse(strName, "is missing");
  return std::string(text.value_or(""));
}

int ServerAttributes::Number(std::string_view strName) { return ToNumber(strName, Text(strName)); }

int ServerAttributes::ToNumber(std::string_view strName, std::string_view strText) {
  const std::optional<std::int64_t> number = engine::parseInt(strText);
  using Limits = std::numeric_limits<std::int32_t>;
  // The parsed number has 64 bits: 2147483647 passes, 2147483648 is refused rather than cut off.
  if (!number || *number < Limits::min() || *number > Limits::max()) {
    Refuse(strName, "is no number");
    return 0;
  }
  return static_cast<int>(*number);
}

void ServerAttributes::Refuse(std::string_view strName, std::string_view strWhy) {
  // Later faults don't overwrite the first, so "is missing" from Text survives whatever ToNumber
  // says of the empty text.
  if (m_strFault.empty()) m_strFault = "\"" + std::string(strName) + "\" " + std::string(strWhy);
}

}  // namespace client
