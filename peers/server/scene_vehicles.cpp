/*
 * Collects the vehicles from the scene files in two folders. SceneReader walks each scene's tree
 * from the root down, while Node multiplies the matrices along the way. Where an object has the
 * component with stations, find() follows each station's path through the same tree, and the
 * station's matrix gives the point from which the vehicle is approached.
 */
#include "peers/server/scene_vehicles.h"

#include <algorithm>
#include <filesystem>
#include <optional>
#include <string_view>
#include <utility>

#include "engine/core/log.h"
#include "engine/data/json.h"
#include "engine/files/files.h"

namespace peers {
namespace {

using engine::Json;
using engine::Vec3;

constexpr const char* kComponent = "MMOActorNetProp";

Vec3 vectorOf(Json list) { return {list[0].asFloat(), list[1].asFloat(), list[2].asFloat()}; }

// A size is a list of three, one number for all axes, or missing, which means 1.
Vec3 sizeOf(Json size) { return size.isArray() ? vectorOf(size) : Vec3(size.exists() ? size.asFloat() : 1); }

// An object of the scene's tree.
struct Node {
  Json json;
  // Points to the node that child() was called on, so a child must not outlive it. The recursion
  // keeps all ancestors on the stack.
  const Node* parent = nullptr;
  // Leads from the object's own space to the scene's. The root keeps the identity.
  engine::Mat4 matrix{1};

  // The parent's matrix stands on the left, so a point is first moved by the object's own place,
  // turn and size and then by those above it.
  Node child(std::size_t index) const {
    const Json own = json["children"][index];
    return {own, this,
            matrix * engine::composeMatrix(vectorOf(own["at"]), engine::fromEuler(vectorOf(own["turn"])),
                                           sizeOf(own["size"]))};
  }
};

// The matrix of the object with that path, as fields name it.
std::optional<engine::Mat4> find(const Node& from, std::string_view path) {
  if (path.empty()) return from.matrix;
  // A leading slash means from the root: the search climbs until there is no parent and drops the
  // slash there.
  if (path.front() == '/') return from.parent ? find(*from.parent, path) : find(from, path.substr(1));
  // "Dock/A" gives the name "Dock" and the rest "A". Without a slash the rest is empty, and the
  // next call returns the matrix. Both min() keep the places within the path.
  const std::size_t slash = std::min(path.find('/'), path.size());
  const std::string_view name = path.substr(0, slash);
  const std::string_view rest = path.substr(std::min(slash + 1, path.size()));
  if (name == "..") return from.parent ? find(*from.parent, rest) : std::nullopt;
  for (std::size_t i = 0; i < from.json["children"].size(); ++i) {
    // The first child with the name decides; a later one with the same name isn't tried, even if
    // the rest isn't found here.
    if (from.json["children"][i]["name"].asText() == name) return find(from.child(i), rest);
  }
  return std::nullopt;
}

class SceneReader {
 public:
  SceneReader(std::string file, std::map<std::int64_t, Vehicle>& vehicles)
      : file_(std::move(file)), vehicles_(vehicles) {}

  void read(const Node& node) {
    const Json prop = node.json[kComponent];
    // A component without stations makes no vehicle, but its children are searched all the same.
    if (prop["stations"].size() > 0) take(node, prop);
    for (std::size_t i = 0; i < node.json["children"].size(); ++i) read(node.child(i));
  }

 private:
  void take(const Node& node, Json prop) {
    Vehicle vehicle;
    // Must be known before the loop, which uses it for each approach.
    if (prop["dockOffset"].exists()) vehicle.dockOffset = prop["dockOffset"].asFloat();
    for (std::size_t i = 0; i < prop["stations"].size(); ++i) {
      const std::string_view path = prop["stations"][i].asText();
      const auto station = find(node, path);
      // One station that isn't found drops the whole vehicle, since it enters the map only after
      // the loop.
      if (!station) return engine::logWarning(file_ + ": the servers don't find station " + std::string(path));
      // The point lies on the station's negative z axis: with a dockOffset of 2 and an unturned
      // station of size 1 at (10, 0, 5) it is (10, 0, 3).
      vehicle.approaches.push_back(engine::transformPoint(*station, {0, 0, -vehicle.dockOffset}));
    }
    const std::int64_t number = prop["Idx"].exists() ? prop["Idx"].asInt64() : client::kUsualNetProp;
    // The numbers are shared by all scenes. emplace() keeps the vehicle that was there first.
    if (!vehicles_.emplace(number, std::move(vehicle)).second) {
      engine::logWarning(file_ + ": there is another vehicle " + std::to_string(number));
    }
  }

  std::string file_;
  std::map<std::int64_t, Vehicle>& vehicles_;
};

}  // namespace

std::map<std::int64_t, Vehicle> readSceneVehicles(const std::string& content) {
  std::map<std::int64_t, Vehicle> vehicles;
  for (const char* part : {"/builtin/scenes", "/bundles/scenes"}) {
    std::error_code missing;
    // With the error code a missing folder gives an empty loop instead of an exception.
    for (const auto& entry : std::filesystem::directory_iterator(content + part, missing)) {
      const std::string text = engine::readFile(entry.path().string()).value_or("");
      engine::JsonDocument document;
      // The search in the text spares parsing scenes without the component. A file that can't be
      // read is empty here and skipped with them.
      if (text.find(kComponent) == std::string::npos || !document.parse(text)) continue;
      SceneReader(entry.path().filename().string(), vehicles).read({document.root()});
    }
  }
  return vehicles;
}

}  // namespace peers
