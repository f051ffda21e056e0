#pragma once

#include <cstddef>
#include <cstdint>
#include <optional>
#include <span>
#include <vector>

#include "engine/core/math.h"
#include "engine/physics/physics.h"

namespace engine {

class Collider2D;

struct RayHit2D {
  Vec2 point{0};   // on the collider
  Vec2 normal{0};  // out of it; a circle stands in contact at point + normal * radius
  float distance = 0;
  Collider2D* collider = nullptr;
};

// Questions about the 2D colliders of one world, which count poses and activity as they are at that moment.
// Directions may have any length; what a question needs, it takes from the caller, so it never allocates.
class Physics2D {
 public:
  explicit Physics2D(World& world);
  static Physics2D& of(World& world);

  // What stops the movement first. Who touches or overlaps something isn't stopped by it on the way out; on
  // the way in it hits at distance 0, with the way out as normal.
  std::optional<RayHit2D> sweepCircle(Vec2 center, float radius, Vec2 direction, float length,
                                      std::uint32_t layers = kAllLayers, Triggers triggers = Triggers::Hit);

  // Everything that lies on the way, also where it starts, in order of the distance and as far as the list
  // reaches; answers how many.
  std::size_t lineAll(Vec2 from, Vec2 to, std::span<RayHit2D> hits, std::uint32_t layers = kAllLayers,
                      Triggers triggers = Triggers::Hit);
  std::size_t sweepCircleAll(Vec2 center, float radius, Vec2 direction, float length, std::span<RayHit2D> hits,
                             std::uint32_t layers = kAllLayers, Triggers triggers = Triggers::Hit);

  std::size_t overlapCircle(Vec2 center, float radius, std::span<Collider2D*> found, std::uint32_t layers = kAllLayers,
                            Triggers triggers = Triggers::Hit);

 private:
  friend class Collider2D;
  // The bounds lie side by side: most colliders are far away and cost no more than a look at these.
  struct Placed {
    Vec2 min, max;
    Collider2D* collider;
  };
  void add(Collider2D& collider);
  void remove(Collider2D& collider);
  void refresh();
  enum class Start { Blocked, Counts };  // what a cast does with a collider in which it starts
  std::size_t sweep(Vec2 center, float radius, Vec2 direction, float length, std::span<RayHit2D> hits,
                    std::uint32_t layers, Triggers triggers, Start start);
  template <class Visit>
  void inBounds(Vec2 min, Vec2 max, std::uint32_t layers, Triggers triggers, Visit visit);

  std::vector<Placed> placed_;
  bool outdated_ = false;
};

}  // namespace engine
