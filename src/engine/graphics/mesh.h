#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/math.h"

namespace engine {

class GpuMesh;

// Up to four bones that move a vertex; the weights add up to 1.
struct BoneWeights {
  std::array<std::uint16_t, 4> bones{};
  std::array<float, 4> weights{1, 0, 0, 0};
};

// The shape itself, as plain data. Lists that aren't empty have one entry a vertex.
// Triangles are seen from the side on which their corners run clockwise.
struct MeshData {
  std::vector<Vec3> positions;
  std::vector<Vec3> normals;
  std::array<std::vector<Vec2>, 3> uvs;
  std::vector<Color32> colors;
  std::vector<BoneWeights> weights;
  std::vector<std::vector<std::uint32_t>> subMeshes;  // three indices a triangle
  std::vector<Mat4> bindPoses;                        // one a bone

  void clear();
  void recalculateNormals();
  Bounds bounds() const;
  // Empty where all lists fit together, else what is wrong.
  std::string fault() const;
};

class Mesh {
 public:
  Mesh();
  explicit Mesh(MeshData data);
  Mesh(const Mesh& other);
  Mesh& operator=(const Mesh&) = delete;
  ~Mesh();

  std::string name;

  const MeshData& data() const { return data_; }
  // For changes in place; the device gets the new shape at the next drawing.
  MeshData& edit();
  int subMeshCount() const { return static_cast<int>(data_.subMeshes.size()); }
  bool skinned() const { return !data_.weights.empty(); }

  const Bounds& bounds() const;
  // Bounds that a caller may keep until the second function gives another number: then some mesh has changed.
  const Bounds& keptBounds() const;
  static std::uint32_t keptBoundsChanges();
  // What each bone moves, as it lies in the mesh: an empty box where it moves nothing.
  const std::vector<Bounds>& boneBounds() const;

  // The device's copy, brought up to date; none without a window or with a shape that doesn't fit together.
  const GpuMesh* gpu() const;

 private:
  void boundsChange();

  MeshData data_;
  mutable Bounds bounds_;
  mutable bool boundsKnown_ = false;
  mutable bool boundsKept_ = false;
  mutable std::vector<Bounds> boneBounds_;  // empty until somebody asks
  mutable bool changed_ = true;
  mutable std::unique_ptr<GpuMesh> gpu_;
};

}  // namespace engine
