#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>

namespace client {

// The list of all bundles on the content server. A bundle is a zip archive of its assets' files, and its hash is
// engine::contentHash of the archive. The list itself is such an archive, too: it is named as the platform and holds
// the one file below.
struct AssetBundleManifest {
  static constexpr const char* kBundle = "Android";
  static constexpr const char* kFile = "AssetBundleManifest.json";

  std::map<std::string, std::string, std::less<>> dicHash;  // by the bundle's name

  const std::string* FindHash(std::string_view strBundle) const;
  std::string Write() const;  // {"bundles": {"strings": "0123456789abcdef0123456789abcdef", ...}}
  // None, with a log line, where the text isn't right.
  static std::optional<AssetBundleManifest> Read(std::string_view strText);
};

}  // namespace client
