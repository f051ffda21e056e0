#pragma once

#include <cstddef>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// None when the file is missing, no plain file, or larger than allowed.
std::optional<std::string> readFile(const std::string& path, std::size_t largest = std::size_t{1} << 30);

enum class Flush { Later, Now };  // Now: it also survives a power cut, at the price of a wait for the disk

// Whole or not at all: a reader sees the old content or the new one. Makes missing folders.
bool writeFile(const std::string& path, std::string_view bytes, Flush flush = Flush::Later);
// What killed writers left behind, here and in all folders below.
void removeDrafts(const std::string& folder);
bool appendFile(const std::string& path, std::string_view bytes);

// Whether so many bytes can be written there. Makes the folder.
bool hasRoom(const std::string& folder, std::size_t bytes);

bool fileExists(const std::string& path);
bool removeFile(const std::string& path);
bool createFolder(const std::string& path);
bool removeFolder(const std::string& path);  // with all that is in it

// The names of a folder's files, sorted; * and ? stand for any characters.
std::vector<std::string> listFiles(const std::string& folder, const std::string& pattern = "*");

// For names that come from outside: a place under the folder, or none.
std::optional<std::string> safeJoin(const std::string& folder, std::string_view name);

}  // namespace engine
