/*
 * Reads dates and typed texts out of server replies and bounds the length of such texts.
 * ReadEscape recognises one escape, and both ShownLength and ParseUTF32 build on it. ReadText cuts
 * roughly, decodes and then cuts exactly; ReadMessage does so with DecodeMessage, and
 * IsMessageWhole tells whether a message fits the limit.
 */
#include "net/web/reply_reader.h"

#include <charconv>
#include <optional>
#include <utility>

#include "engine/core/clock.h"
#include "engine/core/text.h"
#include "engine/scene/description.h"
#include "foundation/game_util.h"

namespace client {
namespace {

constexpr std::size_t kEscapeLength = 6;  // \uXXXX

// The UTF-16 unit that the text begins with, written as an escape.
std::optional<char16_t> ReadEscape(std::string_view strText) {
  if (!strText.starts_with("\\u") || strText.size() < kEscapeLength) return std::nullopt;
  unsigned unit = 0;
  const char* const end = strText.data() + kEscapeLength;
  const auto read = std::from_chars(strText.data() + 2, end, unit, 16);
  if (read.ec != std::errc() || read.ptr != end) return std::nullopt;
  return static_cast<char16_t>(unit);
}

std::size_t ShownLength(std::string_view strText) {
  std::size_t end = 0;
  for (std::size_t count = 0; count < kLongestTyped && end < strText.size(); ++count) {
    const std::string_view rest = strText.substr(end);
    end += ReadEscape(rest) ? kEscapeLength : engine::firstCharacters(rest, 1).size();
  }
  return end;
}

std::string DecodeMessage(std::string strText) {
  return GameUtil::DecodingJsonStringValue(engine::replaceAll(std::move(strText), "\\n", "\n"));
}

}  // namespace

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

std::string ReadText(const engine::Json& kValue, std::string (*funcDecode)(std::string)) {
  // That much is enough even where all of it is escapes.
  std::string text(engine::cutAtCharacter(kValue.asText(), kLongestTyped * kEscapeLength));
  if (funcDecode) text = funcDecode(std::move(text));
  // Measured after decoding, which can change the number of characters.
  text.resize(ShownLength(text));
  return text;
}

std::string ReadMessage(const engine::Json& kValue) { return ReadText(kValue, DecodeMessage); }

bool IsMessageWhole(const engine::Json& kValue) {
  // Decoded in full, without ReadText's first cut, as the comparison needs the real length: 1001
  // plain letters give 1000 against 1001, so false.
  const std::string text = DecodeMessage(std::string(kValue.asText()));
  return ShownLength(text) == text.size();
}

std::string ParseUTF32(std::string_view strText) {
  std::u16string result;
  std::size_t done = 0;
  for (std::size_t at = 0; (at = strText.find("\\u", at)) != std::string_view::npos;) {
    const std::optional<char16_t> unit = ReadEscape(strText.substr(at));
    if (unit) {
      result.append(engine::toUtf16(strText.substr(done, at - done))).push_back(*unit);
      done = at + kEscapeLength;
    }
    // After a broken escape the search goes on one byte further while done stays, so its text is
    // copied with the next piece.
    at = unit ? done : at + 1;
  }
  return engine::toUtf8(result.append(engine::toUtf16(strText.substr(done))));
}

}  // namespace client
