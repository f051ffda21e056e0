#pragma once

#include <cstdint>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

#include "engine/core/math.h"

namespace engine {

struct SolidSurface;

// What a mesh collider is made of; content names it like a drawn mesh.
struct SolidMesh {
  static constexpr bool kSharedAsset = true;

  std::string name;
  std::vector<Vec3> positions;
  std::vector<std::uint32_t> triangles;  // three corners each

  SolidMesh(std::string itsName, std::vector<Vec3> corners, std::vector<std::uint32_t> indices);
  ~SolidMesh();

  bool fits() const;  // every corner exists and lies somewhere
  // What rays and bodies meet, found out at the first call; that of a place takes longer than a frame. Any thread; none
  // where the triangles don't fit.
  const SolidSurface* surface() const;

 private:
  mutable std::once_flag found_;
  mutable std::unique_ptr<const SolidSurface> surface_;
};

}  // namespace engine
