#pragma once

#include <cstddef>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/compress.h"

namespace engine {

// Reads the entries of a zip archive.
class ZipArchive {
 public:
  ZipArchive();
  ~ZipArchive();
  ZipArchive(ZipArchive&&) noexcept;
  ZipArchive& operator=(ZipArchive&&) noexcept;

  // False with the reason in error().
  bool openBytes(std::string bytes);
  bool openFile(const std::string& path);

  std::vector<std::string> names() const;  // in the archive's order
  bool has(std::string_view name) const;
  // None for an entry that is missing, damaged or larger than allowed.
  std::optional<std::string> read(std::string_view name, std::size_t largest = kLargestPlain) const;
  // Reads an entry later and on any thread, also once this archive is gone. For those that were opened from bytes.
  std::function<std::optional<std::string>()> reader(std::string name) const;
  const std::string& error() const { return error_; }

 private:
  bool openShared(std::shared_ptr<const std::string> bytes);

  struct Impl;
  std::unique_ptr<Impl> impl_;
  std::string error_;
};

struct ZipEntry {
  std::string name;
  std::string bytes;
};

// The same entries give the same bytes at any time.
std::optional<std::string> writeZip(const std::vector<ZipEntry>& entries);

}  // namespace engine
