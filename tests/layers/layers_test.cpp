/*
 * Reads the sources under src/ as text and checks that the libraries depend on each other in one
 * direction. readIncludes builds a graph of libraries from the quoted includes, findCircle
 * searches it depth first, and readOrder takes the order of the top folders from the architecture
 * page. One test compares the graph with that order, the other looks for circles and for engine
 * libraries that include something outside engine/.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <map>
#include <set>
#include <string>
#include <vector>

namespace {

namespace fs = std::filesystem;

// A library is a folder with a CMakeLists.txt; its sources may lie in folders below.
std::string libraryOf(const fs::path& root, fs::path folder) {
  while (folder != root && !fs::exists(folder / "CMakeLists.txt")) folder = folder.parent_path();
  return fs::relative(folder, root).string();
}

// Which libraries each library includes.
std::map<std::string, std::set<std::string>> readIncludes(const fs::path& root) {
  std::map<std::string, std::set<std::string>> includes;
  for (const auto& entry : fs::recursive_directory_iterator(root)) {
    const std::string ending = entry.path().extension().string();
    if (ending != ".h" && ending != ".cpp") continue;
    const std::string library = libraryOf(root, entry.path().parent_path());
    std::ifstream file(entry.path());
    for (std::string line; std::getline(file, line);) {
      const std::string start = "#include \"";
      if (!line.starts_with(start)) continue;
      // Takes the path between the quotes, read from the root: #include "a/b.h" gives a/b.h.
      const fs::path included = root / line.substr(start.size(), line.rfind('"') - start.size());
      if (!fs::exists(included)) continue;
      const std::string other = libraryOf(root, included.parent_path());
      // Includes within one library don't count, and a library that includes no other gets no
      // entry in the map.
      if (other != library) includes[library].insert(other);
    }
  }
  return includes;
}

using Graph = std::map<std::string, std::set<std::string>>;

// The way back to a library that is still being visited, or nothing.
std::string findCircle(const Graph& graph, const std::string& library, std::set<std::string>& done,
                       std::vector<std::string>& way) {
  for (std::size_t i = 0; i < way.size(); ++i) {
    // With the way a, b, c and the library b the answer is b -> c -> b.
    if (way[i] != library) continue;
    std::string circle;
    for (; i < way.size(); ++i) circle += way[i] + " -> ";
    return circle + library;
  }
  // This has to follow the search of the way: a library still being visited is in done as well,
  // and testing done first would hide the circle.
  if (!done.insert(library).second) return {};
  way.push_back(library);
  if (const auto found = graph.find(library); found != graph.end()) {
    for (const std::string& next : found->second) {
      if (std::string circle = findCircle(graph, next, done, way); !circle.empty()) return circle;
    }
  }
  way.pop_back();
  return {};
}

// The folders of src/ from bottom to top, as the architecture page tells them.
std::vector<std::string> readOrder() {
  std::vector<std::string> order;
  std::ifstream page(CLIENT_ROOT "/docs/ARCHITECTURE.md");
  for (std::string line; std::getline(page, line);) {
    const std::string start = "| `src/";
    if (!line.starts_with(start)) continue;
    const std::size_t end = line.find('/', start.size());
    if (end != std::string::npos) order.push_back(line.substr(start.size(), end - start.size()));
  }
  return order;
}

TEST(LayersTest, FoldersStandInTheToldOrder) {
  const std::vector<std::string> order = readOrder();
  const auto heightOf = [&order](const std::string& library) {
    // A folder without a row gets the height order.size(), which the check below refuses; that
    // also happens to all of them if the page can't be read.
    return std::find(order.begin(), order.end(), library.substr(0, library.find('/'))) - order.begin();
  };
  for (const auto& [library, others] : readIncludes(CLIENT_ROOT "/src")) {
    const auto height = heightOf(library);
    EXPECT_LT(height, std::ssize(order)) << library << " has no row in docs/ARCHITECTURE.md";
    for (const std::string& other : others) EXPECT_GE(height, heightOf(other)) << library << " includes " << other;
  }
}

TEST(LayersTest, IncludesPointDownwardsOnly) {
  const Graph graph = readIncludes(CLIENT_ROOT "/src");
  // A nearly empty graph would pass the checks below without testing much.
  ASSERT_GT(graph.size(), 10u);
  // Shared by all starts, so a library already searched without a circle isn't searched again.
  std::set<std::string> done;
  for (const auto& [library, others] : graph) {
    std::vector<std::string> way;
    EXPECT_EQ(findCircle(graph, library, done, way), "");
    if (!library.starts_with("engine/")) continue;
    for (const std::string& other : others) {
      EXPECT_TRUE(other.starts_with("engine/")) << library << " knows of the game: it includes " << other;
    }
  }
}

}  // namespace
