#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/math.h"

class dtNavMesh;
class dtNavMeshQuery;

namespace engine {

struct NavPath {
  enum class Status { Invalid, Partial, Complete };  // partial: as near as one gets

  Status status = Status::Invalid;
  std::vector<Vec3> corners;  // with both ends

  float length() const;
};

// Where one can walk, baked beforehand and kept as bytes.
class NavMesh {
 public:
  static constexpr bool kSharedAsset = true;

  // None where the bytes aren't a baked mesh; the log line names it.
  static std::shared_ptr<const NavMesh> load(std::string bytes, std::string_view name);
  // The bytes to keep, from what the baker made.
  static std::string pack(std::string_view baked);
  explicit NavMesh(std::string bytes);  // only load() tells whether they are good
  ~NavMesh();

  std::string name;

  const std::string& bytes() const { return bytes_; }
  NavPath findPath(Vec3 from, Vec3 to) const;
  std::optional<Vec3> nearest(Vec3 point, float radius) const;

 private:
  bool open();

  std::string bytes_;
  std::string tile_;  // the pathfinder works on this copy
  std::unique_ptr<dtNavMesh, void (*)(dtNavMesh*)> mesh_;
  std::unique_ptr<dtNavMeshQuery, void (*)(dtNavMeshQuery*)> query_;
};

}  // namespace engine
