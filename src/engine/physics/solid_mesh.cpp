/*
 * Holds a triangle mesh and builds Bullet's search tree for it when first needed. The constructor
 * only takes over the lists; surface checks them with fits and builds once, and later calls get
 * the same result.
 */
#include "engine/physics/solid_mesh.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/physics/solid_surface.h"

namespace engine {
namespace {

// Bullet gets pointers into the mesh's own lists, not copies, so these must neither change nor
// move while the surface lives.
btTriangleIndexVertexArray arrayOf(const SolidMesh& mesh) {
  btIndexedMesh where;
  where.m_numTriangles = static_cast<int>(mesh.triangles.size() / 3);
  where.m_triangleIndexBase = reinterpret_cast<const unsigned char*>(mesh.triangles.data());
  where.m_triangleIndexStride = 3 * sizeof(std::uint32_t);
  where.m_numVertices = static_cast<int>(mesh.positions.size());
  where.m_vertexBase = reinterpret_cast<const unsigned char*>(mesh.positions.data());
  where.m_vertexStride = sizeof(Vec3);
  btTriangleIndexVertexArray array;
  array.addIndexedMesh(where, PHY_INTEGER);
  return array;
}

}  // namespace

SolidSurface::SolidSurface(const SolidMesh& mesh) : triangles(arrayOf(mesh)), whole(&triangles, true) {
  // Else every shape would look for it again.
  triangles.setPremadeAabb(whole.getLocalAabbMin(), whole.getLocalAabbMax());
}

SolidMesh::SolidMesh(std::string itsName, std::vector<Vec3> corners, std::vector<std::uint32_t> indices)
    : name(std::move(itsName)), positions(std::move(corners)), triangles(std::move(indices)) {}
SolidMesh::~SolidMesh() = default;

bool SolidMesh::fits() const {
  // An empty mesh passes too, so surface asks for that separately. One NaN or infinite coordinate
  // is enough to make the sum not finite.
  return triangles.size() % 3 == 0 &&
         std::all_of(triangles.begin(), triangles.end(), [this](auto i) { return i < positions.size(); }) &&
         std::all_of(positions.begin(), positions.end(), [](Vec3 p) { return std::isfinite(p.x + p.y + p.z); });
}

const SolidSurface* SolidMesh::surface() const {
  // Other threads wait here until the first is done. A mesh that doesn't fit is not tried again
  // and keeps answering null.
  std::call_once(found_, [this] {
    if (!triangles.empty() && fits()) surface_ = std::make_unique<const SolidSurface>(*this);
  });
  return surface_.get();
}

}  // namespace engine
