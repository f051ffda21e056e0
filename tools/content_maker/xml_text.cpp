/*
 * Escapes the signs that can't stand as they are in a double-quoted attribute.
 */
#include "tools/content_maker/xml_text.h"

#include <utility>

#include "engine/core/text.h"

namespace content {

std::string attributeText(std::string text) {
  // The ampersand goes first, or those written for the other signs would be escaped again.
  constexpr std::pair<const char*, const char*> kSigns[] = {
      {"&", "&amp;"}, {"<", "&lt;"}, {"\"", "&quot;"}, {"\n", "&#10;"}};
  for (const auto& [sign, written] : kSigns) text = engine::replaceAll(std::move(text), sign, written);
  return text;
}

}  // namespace content
