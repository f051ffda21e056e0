/*
 * Turns the attributes of an XML root into texts by id, with an index that gives each id its place
 * in the text list. A file that doesn't parse leaves the table untouched.
 */
#include "tables/string_table.h"

#include "engine/core/log.h"
#include "engine/core/text.h"
#include "engine/data/xml.h"

namespace client {

bool StringTable::Add(std::string_view strXml, std::string_view strName) {
  engine::XmlDocument document;
  if (!document.parse(strXml)) {
    engine::logWarning("Text table " + std::string(strName) + " refused: " + document.error());
    return false;
  }
  // Attribute names can't begin with a digit, so a letter stands before each id.
  document.dataRoot().eachAttribute([&](std::string_view name, std::string_view text) {
    // "s25" gives id 25. A name without a number is logged and skipped; the others still load.
    const auto id = engine::parseInt(name.substr(1));
    if (!id) {
      return engine::logWarning("Text table " + std::string(strName) + ": \"" + std::string(name) + "\" is no id");
    }
    const std::uint32_t place = m_kIndex.Find(*id);
    if (place != IdIndex::kNone) {
      m_listText[place] = text;
    } else {
      // The size before the append is the place that the new text takes.
      m_kIndex.Add(*id, static_cast<std::uint32_t>(m_listText.size()));
      m_listText.emplace_back(text);
    }
  });
  return true;
}

}  // namespace client
