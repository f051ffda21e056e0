/*
 * Holds a mesh's shape and derives from it, on request, its bounds, the boxes of its bones and the
 * device's copy. edit is the way to change the shape: it discards or marks as old what was
 * derived, and the next request makes it again. One counter shared by all meshes tells callers who
 * keep bounds that some of them may be out of date.
 */
#include "engine/graphics/mesh.h"

#include <algorithm>
#include <utility>

#include "engine/core/log.h"
#include "engine/graphics/gpu_mesh.h"

namespace engine {
namespace {

std::uint32_t g_keptBoundsChanges = 0;

}  // namespace

void MeshData::clear() { *this = {}; }

void MeshData::recalculateNormals() {
  // Corners add up the normals of all triangles that use them, which smooths shared vertices.
  // Indices must lie within the positions, as fault tests; a corner without triangles keeps a zero
  // sum.
  normals.assign(positions.size(), Vec3(0));
  for (const auto& indices : subMeshes) {
    for (std::size_t i = 0; i + 2 < indices.size(); i += 3) {
      const std::uint32_t a = indices[i], b = indices[i + 1], c = indices[i + 2];
      // Left as long as the triangle's area, so that large faces count more.
      const Vec3 normal = glm::cross(positions[b] - positions[a], positions[c] - positions[a]);
      for (const std::uint32_t corner : {a, b, c}) normals[corner] += normal;
    }
  }
  for (Vec3& normal : normals) normal = normalizedOrZero(normal);
}

Bounds MeshData::bounds() const {
  Bounds result;
  for (const Vec3 position : positions) result.add(position);
  return result;
}

std::string MeshData::fault() const {
  const std::size_t count = positions.size();
  const auto wrong = [count](const auto& list) { return !list.empty() && list.size() != count; };
  if (wrong(normals)) return "normals don't match the vertices";
  if (std::any_of(uvs.begin(), uvs.end(), wrong)) return "texture coordinates don't match the vertices";
  if (wrong(colors)) return "colours don't match the vertices";
  if (wrong(weights)) return "bone weights don't match the vertices";
  for (const auto& indices : subMeshes) {
    if (indices.size() % 3 != 0) return "indices that aren't whole triangles";
    if (std::any_of(indices.begin(), indices.end(), [count](std::uint32_t i) { return i >= count; })) {
      return "an index beyond the vertices";
    }
  }
  return {};
}

Mesh::Mesh() = default;
Mesh::Mesh(MeshData data) : data_(std::move(data)) {}
// The copy starts without a device copy and marked as changed, so it uploads its own. Nobody has
// kept its bounds yet, so that mark isn't copied either.
Mesh::Mesh(const Mesh& other)
    : name(other.name), data_(other.data_), bounds_(other.bounds_), boundsKnown_(other.boundsKnown_) {}
// Defined here because destroying the GpuMesh needs its full type, which the header only declares.
Mesh::~Mesh() = default;

// Everything derived is dropped now, not when the caller writes. After bounds or gpu has been
// called, further changes need a new call of edit.
MeshData& Mesh::edit() {
  boundsChange();
  changed_ = true;
  boundsKnown_ = false;
  boneBounds_.clear();
  return data_;
}

const Bounds& Mesh::bounds() const {
  if (!boundsKnown_) bounds_ = data_.bounds();
  boundsKnown_ = true;
  return bounds_;
}

const Bounds& Mesh::keptBounds() const {
  boundsKept_ = true;
  return bounds();
}

std::uint32_t Mesh::keptBoundsChanges() { return g_keptBoundsChanges; }

void Mesh::boundsChange() {
  // Counts only if somebody kept the bounds since the last change, so a second edit in a row adds
  // nothing.
  if (std::exchange(boundsKept_, false)) ++g_keptBoundsChanges;
}

const std::vector<Bounds>& Mesh::boneBounds() const {
  if (!boneBounds_.empty()) return boneBounds_;
  for (std::size_t i = 0; i < std::min(data_.weights.size(), data_.positions.size()); ++i) {
    const BoneWeights& weights = data_.weights[i];
    for (std::size_t k = 0; k < weights.bones.size(); ++k) {
      if (weights.weights[k] <= 0) continue;
      const std::size_t bone = weights.bones[k];
      // Grows to the highest bone in use: with bones 0 and 5 there are six boxes, 1 to 4 of them
      // empty. The list can be shorter than the skeleton.
      if (boneBounds_.size() <= bone) boneBounds_.resize(bone + 1);
      boneBounds_[bone].add(data_.positions[i]);
    }
  }
  return boneBounds_;
}

const GpuMesh* Mesh::gpu() const {
  if (!gl::ready()) return nullptr;
  if (changed_ || (gpu_ && !gpu_->valid())) {
    // Cleared before the test, so a faulty shape is reported once for each edit and not at every
    // drawing.
    changed_ = false;
    const std::string fault = data_.fault();
    if (fault.empty()) {
      if (!gpu_ || !gpu_->valid()) gpu_ = std::make_unique<GpuMesh>();
      gpu_->upload(data_);
    } else {
      logWarning("mesh " + name + " isn't drawn: " + fault);
      gpu_.reset();
    }
  }
  return gpu_.get();
}

}  // namespace engine
