#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "fixed/ifloat.h"

namespace engine {
class Json;
class Xml;
}  // namespace engine

namespace client {

// What the tables of all games read with, beside the plain readers that XML and JSON have
// themselves. A missing number reads as 0.
class GameDataUtil {
 public:
  // The text of a table; nothing when it is missing or empty.
  static std::optional<std::string> LoadTable(const std::string& strPath);
  static std::optional<std::string> LoadBundleTable(const std::string& strBundle, const std::string& strAsset);

  // Visits the rows of an XML table. One that is missing or broken has none; the latter is told.
  static void EachRow(const std::string& strName, const std::optional<std::string>& strText,
                      const std::function<void(const engine::Xml& kRow)>& funcRow);
  // The same for one of the downloaded tables.
  static void EachBundleRow(const std::string& strTable, const std::function<void(const engine::Xml& kRow)>& funcRow) {
    EachRow(strTable, LoadBundleTable("table", strTable), funcRow);
  }

  static std::int64_t GetLong(const engine::Xml& kNode, std::string_view strName);
  // Both go through single precision: that decides the raw value which two devices must share.
  static IFloat GetIFloat(const engine::Xml& kNode, std::string_view strName);
  static IFloat GetIFloat(const engine::Json& kObject, std::string_view strKey);
  static IFloat GetWholeIFloat(const engine::Xml& kNode, std::string_view strName);
};

}  // namespace client
