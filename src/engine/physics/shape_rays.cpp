/*
 * Finds where a ray enters a placed shape. hitByRay moves the ray into the shape's space, hitShape
 * picks the test for its kind, and the local hit is turned back into the world. Lengths stay the
 * same on the way, since a pose only turns and moves. The tests may write to their hit even when
 * they answer false, so it counts only after true.
 */
#include <BulletCollision/NarrowPhaseCollision/btRaycastCallback.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <limits>
#include <optional>

#include "engine/physics/block_shape.h"
#include "engine/physics/collider_tree.h"

// A ray against each kind of shape, exactly and in the shape's own space. None of them is hit from inside.
namespace engine {
namespace {

// The direction has unit length, so that a distance along it is a length in the world too.
struct Local {
  btVector3 from;
  btVector3 along;
  float length;
};

struct LocalHit {
  btVector3 normal;
  float distance;
};

// The part of a ray within a box around the origin.
struct Passage {
  float enter = -1;  // below 0 where the ray begins inside
  float leave;
  int side = -1;  // the axis along which it enters
};

// Cuts the ray by the two planes of each axis and keeps the last entry and the first exit. With
// half 1, start (-3, 0, 0) and direction +x, it enters at 2 and leaves at 4 on axis 0. The start
// is passed apart from the ray because hitBlocks shifts it.
std::optional<Passage> passBox(const btVector3& half, const btVector3& from, const Local& ray) {
  Passage passage{.leave = ray.length};
  for (int axis = 0; axis < 3; ++axis) {
    const float along = ray.along[axis];
    // Parallel to these planes: the ray is either outside them all the way or not limited by them.
    if (along == 0) {
      if (std::abs(from[axis]) > half[axis]) return std::nullopt;
      continue;
    }
    const float near = ((along > 0 ? -half[axis] : half[axis]) - from[axis]) / along;
    const float far = ((along > 0 ? half[axis] : -half[axis]) - from[axis]) / along;
    // The side may be set although the entry lies behind the start, so callers must look at enter
    // before they use it.
    if (near > passage.enter) {
      passage.enter = near;
      passage.side = axis;
    }
    passage.leave = std::min(passage.leave, far);
  }
  // Fails for a box behind the start, one beyond the ray's length, and one that the ray passes by.
  return std::max(passage.enter, 0.0f) <= passage.leave ? std::optional(passage) : std::nullopt;
}

// On a face that looks along an axis, against the ray.
LocalHit hitFace(int axis, float distance, const Local& ray) {
  LocalHit hit{{0, 0, 0}, distance};
  hit.normal[axis] = ray.along[axis] > 0 ? -1.0f : 1.0f;
  return hit;
}

bool hitBox(const btVector3& half, const Local& ray, LocalHit& hit) {
  const std::optional<Passage> passage = passBox(half, ray.from, ray);
  if (!passage || passage->enter < 0) return false;
  hit = hitFace(passage->side, passage->enter, ray);
  return true;
}

// From (-3, 0, 0) along +x to a ball of radius 1 at the origin, towards is 3, miss is 0 and the
// distance is 3 - 1 = 2.
bool hitSphere(const btVector3& center, float radius, const Local& ray, LocalHit& hit) {
  const btVector3 offset = ray.from - center;
  const float outside = offset.length2() - radius * radius;
  const float towards = -offset.dot(ray.along);
  // Begins inside, or the centre lies behind the start.
  if (outside < 0 || towards < 0) return false;
  // The miss distance from the nearest point keeps its digits also for far rays.
  const float miss = (offset + ray.along * towards).length2();
  if (miss > radius * radius) return false;
  // Rounding may put the entry of a ray that starts on the surface slightly behind it.
  hit.distance = std::max(towards - std::sqrt(radius * radius - miss), 0.0f);
  hit.normal = (offset + ray.along * hit.distance) / radius;
  return hit.distance <= ray.length;
}

// Tries the straight side first, then the round ends. The start is inside if it is nearer than the
// radius to the middle line, which runs from -halfHeight to halfHeight.
bool hitCapsule(int up, float radius, float halfHeight, const Local& ray, LocalHit& hit) {
  const int u = (up + 1) % 3, v = (up + 2) % 3;
  btVector3 nearest = ray.from;
  nearest[up] -= btClamped(ray.from[up], -halfHeight, halfHeight);
  if (nearest.length2() < radius * radius) return false;

  // Entry into an endless cylinder: a * t * t + 2 * b * t + c = 0, across the axis only. From 3
  // away, straight at radius 1, a = 1, b = -3 and c = 8, so the smaller root is 3 - 1 = 2. A ray
  // along the axis has a = 0 and can only meet the ends.
  const float a = ray.along[u] * ray.along[u] + ray.along[v] * ray.along[v];
  const float b = ray.from[u] * ray.along[u] + ray.from[v] * ray.along[v];
  const float c = ray.from[u] * ray.from[u] + ray.from[v] * ray.from[v] - radius * radius;
  if (a > 0 && b * b >= a * c) {
    const float distance = (-b - std::sqrt(b * b - a * c)) / a;
    const float height = ray.from[up] + ray.along[up] * distance;
    // The capsule lies within the cylinder, so an entry on the straight part comes before both
    // ends, and a ray too short for it misses altogether.
    if (distance >= 0 && std::abs(height) <= halfHeight) {
      hit.distance = distance;
      hit.normal = (ray.from + ray.along * distance) / radius;
      hit.normal[up] = 0;
      return distance <= ray.length;
    }
  }
  btVector3 cap(0, 0, 0);
  bool any = false;
  // Whole balls will do: their inner halves are hidden behind the side, which was tried above.
  for (const float end : {-halfHeight, halfHeight}) {
    LocalHit candidate;
    cap[up] = end;
    if (!hitSphere(cap, radius, ray, candidate) || (any && candidate.distance >= hit.distance)) continue;
    hit = candidate;
    any = true;
  }
  return any;
}

struct NearestTriangle final : btTriangleRaycastCallback {
  using btTriangleRaycastCallback::btTriangleRaycastCallback;
  btVector3 normal;
  // The returned fraction becomes the new limit, so only nearer triangles are reported and the
  // last normal is the nearest one.
  btScalar reportHit(const btVector3& hitNormal, btScalar fraction, int, int) override {
    normal = hitNormal;
    return fraction;
  }
};

bool hitMesh(const btBvhTriangleMeshShape& mesh, const Local& ray, LocalHit& hit) {
  // Only the part near the mesh is looked at: over a long way a share would be too coarse.
  btVector3 min = mesh.getLocalAabbMin(), max = mesh.getLocalAabbMax();
  const btVector3 half = (max - min) * 0.5f, middle = (max + min) * 0.5f;
  // Half the diagonal and a little more. With a reach of 5.1 and the middle 1000 ahead, only 994.9
  // to 1005.1 is searched, and a fraction of 0.5 means 1000.
  const float reach = half.length() + 0.1f;
  const float towards = (middle - ray.from).dot(ray.along);
  const float start = std::max(towards - reach, 0.0f), end = std::min(towards + reach, ray.length);
  if (end <= start) return false;
  // Triangles seen from behind are passed through, so a ray from inside a closed mesh doesn't hit
  // it.
  NearestTriangle nearest(ray.from + ray.along * start, ray.from + ray.along * end,
                          btTriangleRaycastCallback::kF_FilterBackfaces);
  const_cast<btBvhTriangleMeshShape&>(mesh).performRaycast(&nearest, nearest.m_from, nearest.m_to);
  // The fraction begins at 1 and stays there if nothing is hit.
  if (nearest.m_hitFraction >= 1) return false;
  hit.normal = nearest.normal;
  hit.distance = start + nearest.m_hitFraction * (end - start);
  return true;
}

using Cell = std::array<int, 3>;

// Whether there is a face between a filled cell and the one from which the ray enters it.
bool hasFace(const BlockGrid& grid, const Cell& cell, int side, int step) {
  Cell before = cell;
  before[side] -= step;
  // With innerFaces, the border between two filled cells counts as well.
  return grid.filled(cell[0], cell[1], cell[2]) && (grid.innerFaces || !grid.filled(before[0], before[1], before[2]));
}

// Goes from cell to cell along the ray.
bool hitBlocks(const BlockGrid& grid, const Local& ray, LocalHit& hit) {
  // Cell 0 reaches from -0.5 to 0.5, but passBox wants its box around the origin. With 4 cells, a
  // start at 0 becomes 0 + 0.5 - 2 = -1.5.
  const btVector3 half = btVector3(btScalar(grid.size(0)), btScalar(grid.size(1)), btScalar(grid.size(2))) * 0.5f;
  const std::optional<Passage> passage = passBox(half, ray.from + btVector3(0.5f, 0.5f, 0.5f) - half, ray);
  if (!passage) return false;
  // A ray that begins within the grid has crossed no face yet, so its first cell can't be hit,
  // even if filled.
  int side = passage->enter < 0 ? -1 : passage->side;
  float here = std::max(passage->enter, 0.0f);
  Cell cell, step;
  for (int axis = 0; axis < 3; ++axis) {
    const int last = grid.size(axis) - 1;
    step[axis] = ray.along[axis] > 0 ? 1 : -1;
    // 2.3 lies in cell 2, as floor(2.8) is 2. Rounding at the rim could give a cell outside, hence
    // the clamp.
    cell[axis] = std::clamp(static_cast<int>(std::floor(ray.from[axis] + ray.along[axis] * here + 0.5f)), 0, last);
    // On the side of entry the point lies right on a border, so the cell is set rather than
    // computed.
    if (axis == side) cell[axis] = step[axis] > 0 ? 0 : last;
  }
  while (side < 0 || !hasFace(grid, cell, side, step[side])) {
    here = std::numeric_limits<float>::infinity();
    for (int axis = 0; axis < 3; ++axis) {
      if (ray.along[axis] == 0) continue;
      // From cell 2 upwards the next border is 2.5. The nearest border of the three axes decides
      // which way to step.
      const float border = float(cell[axis]) + 0.5f * float(step[axis]);
      const float distance = (border - ray.from[axis]) / ray.along[axis];
      if (distance >= here) continue;
      here = distance;
      side = axis;
    }
    // The passage ends with the grid or with the ray, whichever comes first.
    if (here > passage->leave) return false;
    cell[side] += step[side];
    if (cell[side] < 0 || cell[side] >= grid.size(side)) return false;
  }
  hit = hitFace(side, std::max(here, 0.0f), ray);
  return true;
}

bool hitShape(const btCollisionShape& shape, const Local& ray, LocalHit& hit) {
  switch (shape.getShapeType()) {
    case BOX_SHAPE_PROXYTYPE:
      return hitBox(static_cast<const btBoxShape&>(shape).getHalfExtentsWithMargin(), ray, hit);
    case SPHERE_SHAPE_PROXYTYPE:
      return hitSphere({0, 0, 0}, static_cast<const btSphereShape&>(shape).getRadius(), ray, hit);
    case CAPSULE_SHAPE_PROXYTYPE: {
      const auto& capsule = static_cast<const btCapsuleShape&>(shape);
      return hitCapsule(capsule.getUpAxis(), capsule.getRadius(), capsule.getHalfHeight(), ray, hit);
    }
    case FAST_CONCAVE_MESH_PROXYTYPE:
      return hitBlocks(static_cast<const BlockShape&>(shape).grid(), ray, hit);
    default:
      // The casts are unchecked, so a new kind of shape needs a case of its own above.
      return hitMesh(static_cast<const btBvhTriangleMeshShape&>(shape), ray, hit);
  }
}

}  // namespace

bool hitByRay(const PlacedCollider& placed, const Ray& ray, float length, RayHit& hit) {
  if (!placed.shape) return false;
  // The transpose undoes the rotation because the pose holds no scale. For a box at (5, 0, 0) with
  // half 1, an origin of (2, 0, 0) becomes (-3, 0, 0); a hit at 2 along +x gives the world point
  // (4, 0, 0).
  const btMatrix3x3 back = placed.pose.getBasis().transpose();
  const Local local{back * (toBullet(ray.origin) - placed.pose.getOrigin()), back * toBullet(ray.direction), length};
  LocalHit found;
  if (!hitShape(*placed.shape, local, found)) return false;
  hit = {ray.origin + ray.direction * found.distance, fromBullet(placed.pose.getBasis() * found.normal), found.distance,
         placed.collider};
  return true;
}

}  // namespace engine
