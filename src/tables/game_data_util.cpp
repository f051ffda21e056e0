/*
 * Turns raw table text into rows and fixed-point numbers for the code that reads single tables.
 * The text comes from whichever TableSource is current, by path or out of a bundle, and an empty
 * text is treated like a missing one. EachRow then parses it and hands each element below the data
 * root to the caller's function, which picks its fields with the number getters.
 */
#include "tables/game_data_util.h"

#include "engine/core/log.h"
#include "engine/core/text.h"
#include "engine/data/json.h"
#include "engine/data/xml.h"
#include "tables/table_source.h"

namespace client {
namespace {

std::optional<std::string> NotEmpty(std::optional<std::string> strText) {
  return strText && !strText->empty() ? std::move(strText) : std::nullopt;
}

}  // namespace

std::optional<std::string> GameDataUtil::LoadTable(const std::string& strPath) {
  return NotEmpty(TableSource::current().LoadBuiltInText(strPath));
}

std::optional<std::string> GameDataUtil::LoadBundleTable(const std::string& strBundle, const std::string& strAsset) {
  return NotEmpty(TableSource::current().LoadBundleText(strBundle, strAsset));
}

// The document lives only until this call returns, so funcRow should copy out the values that it
// wants to keep.
void GameDataUtil::EachRow(const std::string& strName, const std::optional<std::string>& strText,
                           const std::function<void(const engine::Xml& kRow)>& funcRow) {
  if (!strText) return;
  engine::XmlDocument document;
  if (!document.parse(*strText)) {
    return engine::logWarning("Table " + strName + " refused: " + document.error());
  }
  for (const engine::Xml node : document.dataRoot()) {
    // Nodes that aren't elements, such as text between the rows, are skipped.
    if (node.isElement()) funcRow(node);
  }
}

std::int64_t GameDataUtil::GetLong(const engine::Xml& kNode, std::string_view strName) {
  return engine::parseInt(kNode.text(strName)).value_or(0);
}

IFloat GameDataUtil::GetIFloat(const engine::Xml& kNode, std::string_view strName) {
  return IFloat::Create(kNode.decimal(strName));
}

IFloat GameDataUtil::GetIFloat(const engine::Json& kObject, std::string_view strKey) {
  return IFloat::Create(kObject[strKey].asFloat());
}

// Widened before the multiplication, so that the product isn't formed in 32 bits.
IFloat GameDataUtil::GetWholeIFloat(const engine::Xml& kNode, std::string_view strName) {
  return {static_cast<std::int64_t>(kNode.number(strName)) * IFloat::FACTOR};
}

}  // namespace client
