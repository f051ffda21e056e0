#include "tools/content_maker/workshop.h"

#include <algorithm>
#include <filesystem>

#include "engine/files/files.h"

namespace content {
namespace {

namespace fs = std::filesystem;

std::vector<std::string> filesBelow(const std::string& folder) {
  std::vector<std::string> files;
  std::error_code missing;
  for (const fs::directory_entry& entry : fs::recursive_directory_iterator(folder, missing)) {
    if (entry.is_regular_file()) files.push_back(fs::relative(entry.path(), folder).string());
  }
  std::sort(files.begin(), files.end());
  return files;
}

}  // namespace

Workshop::Workshop(std::string source, std::string target) : source_(std::move(source)), target_(std::move(target)) {}

std::optional<std::string> Workshop::read(const std::string& file) {
  std::optional<std::string> text = engine::readFile(source_ + "/" + file);
  if (!text) fault(file, "the file is missing");
  return text;
}

std::vector<std::string> Workshop::list(const std::string& folder, const std::string& pattern) const {
  return engine::listFiles(source_ + "/" + folder, pattern);
}

std::vector<std::string> Workshop::listBelow(const std::string& folder) const {
  return filesBelow(source_ + "/" + folder);
}

void Workshop::write(const std::string& path, std::string_view bytes) {
  written_.insert(path);
  // Untouched files keep their time, so that nothing that depends on them is made again.
  if (engine::readFile(target_ + "/" + path) == bytes) return;
  if (!engine::writeFile(target_ + "/" + path, bytes)) fault(path, "can't be written");
}

void Workshop::removeLeftovers() const {
  for (const std::string place : {"builtin/", "bundles/", "published/", "servers/"}) {
    for (const std::string& file : filesBelow(target_ + "/" + place)) {
      if (!written_.contains(place + file)) fs::remove(target_ + "/" + place + file);
    }
  }
}

void Workshop::fault(const std::string& file, std::string_view what) {
  faults_.push_back(file + ": " + std::string(what));
}

}  // namespace content
