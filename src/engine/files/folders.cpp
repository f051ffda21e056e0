#include "engine/files/folders.h"

#include <cstdlib>
#include <filesystem>
#include <system_error>

namespace engine {
namespace {

namespace fs = std::filesystem;

std::string userFolder(const char* variable, const char* below) {
  const char* place = std::getenv(variable);
  if (place != nullptr && *place == '/') return std::string(place) + "/client";
  const char* home = std::getenv("HOME");
  const fs::path start = home != nullptr && *home != '\0' ? fs::path(home) : fs::temp_directory_path();
  return (start / below / "client").string();
}

// Beside the program or in a folder above it, as in a checkout.
std::string findContent() {
  std::error_code error;
  for (fs::path folder = fs::read_symlink("/proc/self/exe", error).parent_path(); !folder.empty();
       folder = folder.parent_path()) {
    const fs::path content = folder / "content";
    if (fs::is_directory(content, error)) return content.string();
    if (folder == folder.root_path()) break;
  }
  return "content";
}

}  // namespace

Folders::Folders()
    : places_{userFolder("XDG_CACHE_HOME", ".cache"), userFolder("XDG_DATA_HOME", ".local/share"), findContent()} {}

Folders::Places Folders::below(const std::string& folder) {
  return {folder + "/cache", folder + "/data", findContent()};
}

}  // namespace engine
