#pragma once

#include <cstddef>
#include <cstdint>
#include <limits>
#include <memory>
#include <optional>
#include <span>
#include <vector>

#include "engine/core/math.h"

class btConvexShape;
class btTransform;

namespace engine {

class Collider;
class ColliderTree;
class Solver;
class World;

inline constexpr std::uint32_t kAllLayers = ~0u;
inline constexpr float kUnlimited = std::numeric_limits<float>::infinity();
constexpr std::uint32_t layerMask(int layer) { return 1u << (layer & 31); }

enum class Triggers { Hit, Ignore };

struct RayHit {
  Vec3 point{0};
  Vec3 normal{0};
  float distance = 0;
  Collider* collider = nullptr;
};

// Colliders and bodies of one world. Every question counts poses and activity as they are at that moment.
// What starts inside a collider doesn't hit it.
class Physics {
 public:
  explicit Physics(World& world);
  ~Physics();
  // Made when first asked for, then steps with the world.
  static Physics& of(World& world);

  Vec3 gravity() const { return gravity_; }
  void setGravity(Vec3 gravity) { gravity_ = gravity; }

  std::optional<RayHit> raycast(const Ray& ray, float length = kUnlimited, std::uint32_t layers = kAllLayers,
                                Triggers triggers = Triggers::Hit);
  // The nearest ones, in order of their distance, as far as the list reaches; answers how many.
  std::size_t raycastAll(const Ray& ray, float length, std::span<RayHit> hits, std::uint32_t layers = kAllLayers,
                         Triggers triggers = Triggers::Hit);
  std::vector<RayHit> raycastAll(const Ray& ray, float length = kUnlimited, std::uint32_t layers = kAllLayers,
                                 Triggers triggers = Triggers::Hit);
  bool lineHits(Vec3 from, Vec3 to, std::uint32_t layers = kAllLayers, Triggers triggers = Triggers::Hit);

  // A ball that is pushed along the ray; the distance is how far its centre gets.
  std::optional<RayHit> sweepSphere(const Ray& ray, float radius, float length, std::uint32_t layers = kAllLayers,
                                    Triggers triggers = Triggers::Hit);
  std::size_t sweepSphereAll(const Ray& ray, float radius, float length, std::span<RayHit> hits,
                             std::uint32_t layers = kAllLayers, Triggers triggers = Triggers::Hit);

  std::vector<Collider*> overlapBox(Vec3 center, Vec3 halfSize, const Quat& rotation = kNoRotation,
                                    std::uint32_t layers = kAllLayers, Triggers triggers = Triggers::Hit);
  bool anyInBox(Vec3 center, Vec3 halfSize, const Quat& rotation = kNoRotation, std::uint32_t layers = kAllLayers,
                Triggers triggers = Triggers::Hit);
  std::vector<Collider*> overlapSphere(Vec3 center, float radius, std::uint32_t layers = kAllLayers,
                                       Triggers triggers = Triggers::Hit);

  void update();  // a fixed step

  ColliderTree& tree() { return *tree_; }
  Solver& solver() { return *solver_; }

 private:
  template <class Found>
  void eachOverlap(btConvexShape& shape, const btTransform& pose, std::uint32_t layers, Triggers triggers, Found found);
  std::vector<Collider*> overlaps(btConvexShape& shape, const btTransform& pose, std::uint32_t layers,
                                  Triggers triggers);

  World& world_;
  Vec3 gravity_{0, -9.81f, 0};
  std::unique_ptr<ColliderTree> tree_;
  std::unique_ptr<Solver> solver_;
};

}  // namespace engine
