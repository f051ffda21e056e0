#pragma once

#include <optional>
#include <string>

#include "engine/core/current.h"

namespace client {

// Where the texts of tables come from: a downloaded bundle, or a copy built into the client.
// This one has none; whoever has them overrides it.
class TableSource : public engine::Current<TableSource> {
 public:
  virtual ~TableSource() = default;
  virtual std::optional<std::string> LoadBundleText(const std::string& /*strBundle*/, const std::string& /*strAsset*/) {
    return {};
  }
  virtual std::optional<std::string> LoadBuiltInText(const std::string& /*strPath*/) { return {}; }
};

}  // namespace client
