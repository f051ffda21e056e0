#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace client {

// One entry of a bundle list; they take effect in their order.
struct BundleInfoEntry {
  std::string strFileName;                // a bundle to download
  std::optional<std::int32_t> iGame;      // only this mini-game needs it; below 0: all do
  std::optional<std::int32_t> iCleanVer;  // above the stored one: the device's bundles are thrown away
  std::optional<std::int32_t> iTryVer;    // changes with the listed bundles
};
using BundleInfo = std::vector<BundleInfoEntry>;

// None, with a log line, where the text isn't such a list.
std::optional<BundleInfo> ReadBundleInfo(std::string_view strXml);

}  // namespace client
