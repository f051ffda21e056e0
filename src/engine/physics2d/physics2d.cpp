/*
 * Answers casts and overlaps against the 2D colliders of one world. Each query goes through
 * inBounds(), which first brings outdated outlines up to date, then skips colliders by bounds,
 * layer and trigger; ConvexOutline tests the rest exactly. Results go into the caller's list,
 * which casts keep sorted by distance.
 */
#include "engine/physics2d/physics2d.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "engine/physics2d/collider2d.h"
#include "engine/scene/world_service.h"

namespace engine {
namespace {

constexpr float kFar = 1e4f;  // numbers stay exact

// Keeps the nearest hits of a list that can't grow.
struct NearestHits {
  std::span<RayHit2D> hits;
  std::size_t count = 0;

  void add(const OutlineHit& hit, Collider2D& collider) {
    // A full list takes only what is nearer than its last hit; one without room takes nothing.
    if (count == hits.size() && (count == 0 || hits[count - 1].distance <= hit.distance)) return;
    std::size_t place = count < hits.size() ? count++ : count - 1;
    // With room for three, 2 added to 1, 4, 6 pushes the 6 out and leaves 1, 2, 4; equal distances
    // keep their order.
    for (; place > 0 && hits[place - 1].distance > hit.distance; --place) hits[place] = hits[place - 1];
    hits[place] = {hit.point, hit.normal, hit.distance, &collider};
  }
};

}  // namespace

Physics2D::Physics2D(World&) {}

Physics2D& Physics2D::of(World& world) { return serviceOf<Physics2D>(world); }

void Physics2D::add(Collider2D& collider) { placed_.push_back({{}, {}, &collider}); }

void Physics2D::remove(Collider2D& collider) {
  std::erase_if(placed_, [&collider](const Placed& placed) { return placed.collider == &collider; });
}

void Physics2D::refresh() {
  if (!outdated_) return;
  outdated_ = false;
  for (Placed& placed : placed_) {
    if (!placed.collider->outdated_) continue;
    placed.collider->placeOutline();
    const ConvexOutline& outline = placed.collider->outline_;
    // Bounds turned inside out make inBounds() pass over an empty outline.
    placed.min = outline.empty() ? Vec2(kUnlimited) : outline.min();
    placed.max = outline.empty() ? Vec2(-kUnlimited) : outline.max();
  }
}

template <class Visit>
void Physics2D::inBounds(Vec2 min, Vec2 max, std::uint32_t layers, Triggers triggers, Visit visit) {
  refresh();
  for (const Placed& placed : placed_) {
    // Strict, so bounds that only touch still count.
    if (placed.min.x > max.x || placed.max.x < min.x || placed.min.y > max.y || placed.max.y < min.y) continue;
    Collider2D& collider = *placed.collider;
    if ((layers & layerMask(collider.object().layer())) == 0) continue;
    if (triggers == Triggers::Ignore && collider.trigger) continue;
    visit(collider);
  }
}

std::size_t Physics2D::sweep(Vec2 center, float radius, Vec2 direction, float length, std::span<RayHit2D> hits,
                             std::uint32_t layers, Triggers triggers, Start start) {
  // A zero direction stays zero; then only a collider at the start can be hit.
  const Vec2 along = Vec2(normalizedOrZero(Vec3(direction, 0)));
  // Keeps the end of an unlimited cast finite.
  const float reach = std::min(length, kFar);
  const Vec2 end = center + along * reach;
  NearestHits nearest{hits};
  inBounds(glm::min(center, end) - radius, glm::max(center, end) + radius, layers, triggers, [&](Collider2D& collider) {
    // sweep() expects a circle outside, so an overlap at the start is looked for first.
    std::optional<OutlineHit> hit = collider.outline_.overlap(center, radius);
    if (!hit) {
      hit = collider.outline_.sweep(center, radius, along, reach);
    } else if (start == Start::Blocked && glm::dot(along, hit->normal) >= 0) {
      // Moving out or along the surface: normal (1, 0) lets (1, 0) pass, while (-1, 0) is stopped
      // at distance 0.
      return;
    }
    if (!hit) return;
    // An overlap's depth is negative; a hit at the start counts as 0.
    hit->distance = std::max(hit->distance, 0.0f);
    nearest.add(*hit, collider);
  });
  return nearest.count;
}

std::optional<RayHit2D> Physics2D::sweepCircle(Vec2 center, float radius, Vec2 direction, float length,
                                               std::uint32_t layers, Triggers triggers) {
  RayHit2D hit;
  // A list of one keeps just the nearest hit.
  if (sweep(center, radius, direction, length, {&hit, 1}, layers, triggers, Start::Blocked) == 0) return std::nullopt;
  return hit;
}

std::size_t Physics2D::lineAll(Vec2 from, Vec2 to, std::span<RayHit2D> hits, std::uint32_t layers, Triggers triggers) {
  return sweepCircleAll(from, 0, to - from, glm::distance(from, to), hits, layers, triggers);
}

std::size_t Physics2D::sweepCircleAll(Vec2 center, float radius, Vec2 direction, float length, std::span<RayHit2D> hits,
                                      std::uint32_t layers, Triggers triggers) {
  return sweep(center, radius, direction, length, hits, layers, triggers, Start::Counts);
}

std::size_t Physics2D::overlapCircle(Vec2 center, float radius, std::span<Collider2D*> found, std::uint32_t layers,
                                     Triggers triggers) {
  std::size_t count = 0;
  inBounds(center - radius, center + radius, layers, triggers, [&](Collider2D& collider) {
    // Bounds can meet where the outlines don't. Once the list is full, further colliders are left
    // out, in no order of distance.
    if (count < found.size() && collider.outline_.overlap(center, radius)) found[count++] = &collider;
  });
  return count;
}

}  // namespace engine
