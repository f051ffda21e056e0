#include "engine/files/files.h"

#include <fcntl.h>
#include <fnmatch.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <system_error>

#include "engine/core/text.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

// Closes its file when it goes.
class OpenFile {
 public:
  explicit OpenFile(int handle) : handle_(handle) {}
  ~OpenFile() {
    if (handle_ >= 0) ::close(handle_);
  }
  OpenFile(const OpenFile&) = delete;
  OpenFile& operator=(const OpenFile&) = delete;

  bool valid() const { return handle_ >= 0; }
  int handle() const { return handle_; }

  bool write(std::string_view bytes) const {
    while (!bytes.empty()) {
      const ssize_t count = ::write(handle_, bytes.data(), bytes.size());
      if (count < 0 && errno == EINTR) continue;
      if (count <= 0) return false;
      bytes.remove_prefix(static_cast<std::size_t>(count));
    }
    return true;
  }

 private:
  int handle_;
};

// Files are first written as NAME.draft-XXXXXX, then renamed.
constexpr const char* kDraft = ".draft-";

bool makeParent(const std::string& path) {
  const fs::path parent = fs::path(path).parent_path();
  return parent.empty() || createFolder(parent.string());
}

}  // namespace

std::optional<std::string> readFile(const std::string& path, std::size_t largest) {
  const OpenFile file(::open(path.c_str(), O_RDONLY | O_CLOEXEC));
  struct stat status {};
  if (!file.valid() || ::fstat(file.handle(), &status) != 0 || !S_ISREG(status.st_mode)) return std::nullopt;
  const auto size = static_cast<std::size_t>(status.st_size);
  if (size > largest) return std::nullopt;
  std::string bytes(size, '\0');
  std::size_t filled = 0;
  while (filled < size) {
    const ssize_t count = ::read(file.handle(), bytes.data() + filled, size - filled);
    if (count < 0 && errno == EINTR) continue;
    if (count < 0) return std::nullopt;
    if (count == 0) break;
    filled += static_cast<std::size_t>(count);
  }
  bytes.resize(filled);
  return bytes;
}

bool writeFile(const std::string& path, std::string_view bytes, Flush flush) {
  if (!makeParent(path)) return false;
  std::string draft = path + kDraft + "XXXXXX";
  {
    const OpenFile file(::mkstemp(draft.data()));
    if (!file.valid()) return false;
    const bool written = file.write(bytes) && ::fchmod(file.handle(), 0644) == 0 &&
                         (flush == Flush::Later || ::fsync(file.handle()) == 0);
    if (written && std::rename(draft.c_str(), path.c_str()) == 0) return true;
  }
  ::unlink(draft.c_str());
  return false;
}

void removeDrafts(const std::string& folder) {
  constexpr auto kLongestSave = std::chrono::minutes(1);
  const auto oldest = fs::file_time_type::clock::now() - kLongestSave;
  std::error_code error;
  for (fs::recursive_directory_iterator entry(folder, error), end; !error && entry != end; entry.increment(error)) {
    std::error_code gone;
    const bool draft = entry->path().filename().string().find(kDraft) != std::string::npos;
    if (draft && entry->last_write_time(gone) < oldest && !gone) fs::remove(entry->path(), gone);
  }
}

bool appendFile(const std::string& path, std::string_view bytes) {
  if (!makeParent(path)) return false;
  const OpenFile file(::open(path.c_str(), O_WRONLY | O_CREAT | O_APPEND | O_CLOEXEC, 0644));
  return file.valid() && file.write(bytes);
}

bool hasRoom(const std::string& folder, std::size_t bytes) {
  const std::string probe = folder + "/room" + kDraft + std::to_string(::getpid());
  const bool written = writeFile(probe, std::string(bytes, '\0'));
  return removeFile(probe) && written;
}

bool fileExists(const std::string& path) {
  std::error_code error;
  return fs::is_regular_file(path, error);
}

bool removeFile(const std::string& path) { return ::unlink(path.c_str()) == 0; }

bool createFolder(const std::string& path) {
  std::error_code error;
  fs::create_directories(path, error);
  return fs::is_directory(path, error);
}

bool removeFolder(const std::string& path) {
  std::error_code error;
  fs::remove_all(path, error);
  return !error;
}

std::vector<std::string> listFiles(const std::string& folder, const std::string& pattern) {
  std::vector<std::string> names;
  std::error_code error;
  for (fs::directory_iterator entry(folder, error), end; !error && entry != end; entry.increment(error)) {
    std::error_code ignored;
    const std::string name = entry->path().filename().string();
    if (entry->is_regular_file(ignored) && ::fnmatch(pattern.c_str(), name.c_str(), 0) == 0) names.push_back(name);
  }
  std::sort(names.begin(), names.end());
  return names;
}

std::optional<std::string> safeJoin(const std::string& folder, std::string_view name) {
  // Backslashes and colons separate folders and drives elsewhere; control characters have no place in a name.
  const auto strange = [](char c) { return c == '\\' || c == ':' || static_cast<unsigned char>(c) < 32; };
  if (std::any_of(name.begin(), name.end(), strange)) return std::nullopt;
  for (std::string_view part : split(name, '/')) {
    if (part.empty() || part == "." || part == ".." || part.size() > 255) return std::nullopt;
  }
  return folder + "/" + std::string(name);
}

}  // namespace engine
