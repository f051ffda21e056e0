#include "net/web/reply_reader.h"

#include <charconv>

#include "engine/core/clock.h"
#include "engine/core/text.h"
#include "engine/scene/description.h"
#include "foundation/game_util.h"

namespace client {

const engine::BindContext& ReplyPlace() {
  static const engine::BindContext place{nullptr, "a server reply"};
  return place;
}

bool ReadDate(engine::DateTime& date, const engine::Json& kValue) {
  if (kValue.asText().empty()) return false;
  const auto read = engine::DateTime::parse(kValue.asText());
  if (!read) {
    ReplyPlace().problem("\"" + std::string(kValue.asText()) + "\" is no date");
    return false;
  }
  date = *read;
  return true;
}

engine::DateTime ToLocalTime(engine::DateTime dateUTC) {
  return dateUTC.addSeconds(engine::Clock::current().utcOffsetSeconds());
}

std::string ReadMessage(const engine::Json& kValue) {
  return GameUtil::DecodingJsonStringValue(engine::replaceAll(std::string(kValue.asText()), "\\n", "\n"));
}

std::string ParseUTF32(std::string_view strText) {
  const std::u16string text = engine::toUtf16(strText);
  std::u16string result;
  std::size_t done = 0;
  for (std::size_t at = 0; (at = text.find(u"\\u", at)) != std::u16string::npos; ++at) {
    const std::string digits = engine::toUtf8(std::u16string_view(text).substr(at + 2, 4));
    unsigned unit = 0;
    const char* end = digits.data() + digits.size();
    const auto read = std::from_chars(digits.data(), end, unit, 16);
    if (digits.size() != 4 || read.ec != std::errc() || read.ptr != end) continue;
    result.append(text, done, at - done).push_back(static_cast<char16_t>(unit));
    done = at + 6;
    at = done - 1;
  }
  return engine::toUtf8(result.append(text, done));
}

}  // namespace client
