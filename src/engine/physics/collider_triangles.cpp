#include "engine/physics/collider_triangles.h"

#include "engine/physics/collider.h"
#include "engine/physics/collider_tree.h"

namespace engine {
namespace {

// Corner i of a box has its highest x, y and z where bit 0, 1 and 2 of i are set.
constexpr int kBoxTriangles[] = {0, 4, 6, 0, 6, 2, 1, 3, 7, 1, 7, 5, 0, 1, 5, 0, 5, 4,
                                 2, 6, 7, 2, 7, 3, 0, 2, 3, 0, 3, 1, 4, 5, 7, 4, 7, 6};

}  // namespace

void addColliderTriangles(const Collider& collider, std::vector<Vec3>& corners) {
  const PlacedCollider* placed = collider.placed();
  if (!placed || !placed->shape) return;
  if (const auto* own = dynamic_cast<const MeshCollider*>(&collider)) {
    const SolidMesh& mesh = *own->mesh();
    for (const std::uint32_t i : mesh.triangles) {
      corners.push_back(fromBullet(placed->pose * toBullet(mesh.positions[i] * placed->scale)));
    }
    return;
  }
  btVector3 min, max;
  placed->shape->getAabb(btTransform::getIdentity(), min, max);
  for (const int i : kBoxTriangles) {
    const btVector3 corner((i & 1) ? max.x() : min.x(), (i & 2) ? max.y() : min.y(), (i & 4) ? max.z() : min.z());
    corners.push_back(fromBullet(placed->pose * corner));
  }
}

}  // namespace engine
