#pragma once

#include <string>
#include <string_view>

namespace client {

struct AssetBundleManifest;

// Downloaded bundles on the device's disk, by their hash: what hasn't changed isn't downloaded again.
class BundleCache {
 public:
  static std::string PathOf(std::string_view strHash);
  static void Keep(std::string_view strHash, std::string_view strBytes);
  static void DropOthers(const AssetBundleManifest& kManifest);  // than those that the list names
  static void Drop(std::string_view strHash);
  static bool IsEmpty();
};

}  // namespace client
