#pragma once

#include <cstdint>
#include <memory>
#include <string_view>
#include <vector>

#include "engine/core/math.h"

namespace engine {

class Description;
class NavMesh;
class World;

// Who walks there, and how finely the ground is looked at.
struct NavSettings {
  float radius = 0.3f;
  float height = 1.6f;
  float climb = 0.4f;
  float slope = 45;  // degrees
  float cellSize = 0.15f;
  float cellHeight = 0.1f;

  static void describe(Description& d);
};

// What the baker looks at: three corners a triangle, clockwise as seen from where one stands on it.
struct NavGround {
  std::vector<Vec3> walkable;
  std::vector<Vec3> obstacles{};  // nobody walks on these, however flat they are
  std::vector<Vec3> starts{};     // keeps only what can be reached from one of them; none: everything
};

// None where nothing is walkable.
std::shared_ptr<const NavMesh> bakeNavMesh(const NavGround& ground, const NavSettings& settings, std::string_view name);
// From the solid colliders of these layers.
std::shared_ptr<const NavMesh> bakeNavMesh(World& world, std::uint32_t layers, const NavSettings& settings,
                                           std::string_view name);

}  // namespace engine
