#pragma once

#include <optional>
#include <string>

namespace client {

// Where the texts of tables come from: a downloaded bundle, or a copy built into the client.
class TableSource {
 public:
  virtual ~TableSource() = default;
  virtual std::optional<std::string> LoadBundleText(const std::string& strBundle, const std::string& strAsset) = 0;
  virtual std::optional<std::string> LoadBuiltInText(const std::string& strPath) = 0;

  // The one in use; without one every text is missing. Whoever sets it keeps it alive.
  static TableSource& Current();
  static void Use(TableSource* kSource);
};

}  // namespace client
