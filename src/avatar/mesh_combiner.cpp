/*
 * Joins the meshes of several pieces into one, measuring first so that the lists can be reserved,
 * then appending vertex data list by list and last the triangles. These passes skip null meshes
 * and keep the order of the pieces, which is what makes indices and vertex lists fit together.
 * Bone weights are copied as they are, so the pieces must already count bones in the order of the
 * shared skeleton. CombineFast hands the result to a renderer together with those bones.
 */
#include "avatar/mesh_combiner.h"

#include <algorithm>
#include <utility>

#include "engine/render/skinned_mesh_renderer.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"

namespace client {
namespace {

using engine::Mat4;
using engine::MeshData;
using engine::Vec3;

struct Size {
  std::size_t vertices = 0;
  std::vector<std::size_t> subMeshes;  // indices of each
};

// Two pieces with one sub-mesh each, of 6 and 12 indices, give {18} when merged and {6, 12}
// otherwise. The entry pushed up front gives back() something to add to in the merged case.
Size SizeOf(std::span<const MeshPiece> listPiece, bool bMergeSubMeshes) {
  Size size;
  if (bMergeSubMeshes) size.subMeshes.push_back(0);
  for (const MeshPiece& piece : listPiece) {
    if (piece.kMesh == nullptr) continue;
    size.vertices += piece.kMesh->data().positions.size();
    for (const auto& indices : piece.kMesh->data().subMeshes) {
      if (!bMergeSubMeshes) size.subMeshes.push_back(0);
      size.subMeshes.back() += indices.size();
    }
  }
  return size;
}

// Adds one list of all pieces, unless none has it.
template <class Get, class T>
void MergeList(std::span<const MeshPiece> listPiece, std::size_t iCount, const Get& get, const T& kMissing,
               std::vector<T>& listResult) {
  const bool any = std::any_of(listPiece.begin(), listPiece.end(), [&get](const MeshPiece& piece) {
    return piece.kMesh != nullptr && !get(piece.kMesh->data()).empty();
  });
  // A list that no piece has stays empty rather than being filled with nothing but kMissing.
  if (!any) return;
  listResult.reserve(iCount);
  for (const MeshPiece& piece : listPiece) {
    if (piece.kMesh == nullptr) continue;
    const auto& own = get(piece.kMesh->data());
    listResult.insert(listResult.end(), own.begin(), own.end());
    // Keeps vertex i at the same place in every filled list: a piece of 4 vertices without colours
    // adds 4 default colours, or the colours of the next piece would slide onto it.
    if (own.empty()) listResult.insert(listResult.end(), piece.kMesh->data().positions.size(), kMissing);
  }
}

void MoveVertices(MeshData& kMesh, std::size_t iFirst, std::size_t iCount, const Mat4& kMatrix) {
  // The inverse transpose keeps normals upright on their surface under uneven scale: with a scale
  // of (2, 1, 1), (1, 1, 0) turns to (0.5, 1, 0) before it is normalized. The matrix must be
  // invertible.
  const glm::mat3 turn = glm::transpose(glm::inverse(glm::mat3(kMatrix)));
  for (std::size_t i = iFirst; i < iFirst + iCount; ++i) {
    kMesh.positions[i] = engine::transformPoint(kMatrix, kMesh.positions[i]);
    if (!kMesh.normals.empty()) kMesh.normals[i] = engine::normalizedOrZero(turn * kMesh.normals[i]);
  }
}

}  // namespace

MeshData MeshCombiner::Merge(std::span<const MeshPiece> listPiece, std::vector<Mat4> arrBindPoses,
                             bool bMergeSubMeshes) {
  const Size size = SizeOf(listPiece, bMergeSubMeshes);
  MeshData result;
  // Each getter is generic, as it reads the const data of the pieces and also picks the list of
  // the result to write to.
  const auto merge = [&](auto get, const auto& kMissing) {
    MergeList(listPiece, size.vertices, get, kMissing, get(result));
  };
  merge(
      [](auto& data) -> auto& { return data.positions; }, Vec3(0));
  merge(
      [](auto& data) -> auto& { return data.normals; }, engine::kUp);
  for (std::size_t set = 0; set < result.uvs.size(); ++set) {
    merge(
        [set](auto& data) -> auto& { return data.uvs[set]; }, engine::Vec2(0));
  }
  merge(
      [](auto& data) -> auto& { return data.colors; }, engine::Color32());
  merge(
      [](auto& data) -> auto& { return data.weights; }, engine::BoneWeights());

  for (const std::size_t count : size.subMeshes) result.subMeshes.emplace_back().reserve(count);
  std::size_t first = 0, subMesh = 0;
  for (const MeshPiece& piece : listPiece) {
    if (piece.kMesh == nullptr) continue;
    const MeshData& own = piece.kMesh->data();
    for (const auto& indices : own.subMeshes) {
      auto& to = result.subMeshes[bMergeSubMeshes ? 0 : subMesh++];
      const std::size_t begin = to.size();
      to.insert(to.end(), indices.begin(), indices.end());
      // Indices count from the start of their own piece: after a first piece of 4 vertices, index
      // 2 of the second becomes 6.
      for (std::size_t i = begin; i < to.size(); ++i) to[i] += static_cast<std::uint32_t>(first);
    }
    // Must run before first moves on, as it still marks where this piece's vertices begin.
    if (piece.kMatrix != Mat4(1)) MoveVertices(result, first, own.positions.size(), piece.kMatrix);
    first += own.positions.size();
  }
  result.bindPoses = std::move(arrBindPoses);
  return result;
}

engine::SceneObject* MeshCombiner::CreateBesideBones(std::string strName, const SharedSkeleton& kSkeleton) {
  // The object goes beside the parent of the root bone, not beside the root bone itself. Without a
  // root bone it is made in the current world, with no parent.
  engine::SceneObject* above = kSkeleton.kRootBone ? kSkeleton.kRootBone->parent() : nullptr;
  engine::World& world = kSkeleton.kRootBone ? kSkeleton.kRootBone->world() : engine::World::current();
  return world.create(std::move(strName), above != nullptr ? above->parent() : nullptr);
}

engine::SkinnedMeshRenderer* MeshCombiner::CombineFast(std::string strName, const SharedSkeleton& kSkeleton,
                                                       std::span<const MeshPiece> listPiece, bool bMergeSubMeshes) {
  auto* renderer = CreateBesideBones(std::move(strName), kSkeleton)->add<engine::SkinnedMeshRenderer>();
  CombineFast(*renderer, kSkeleton, listPiece, bMergeSubMeshes);
  return renderer;
}

void MeshCombiner::CombineFast(engine::SkinnedMeshRenderer& kRenderer, const SharedSkeleton& kSkeleton,
                               std::span<const MeshPiece> listPiece, bool bMergeSubMeshes) {
  // Merge takes the bind poses by value, so the skeleton keeps its own and can serve further
  // meshes.
  auto mesh = std::make_shared<engine::Mesh>(Merge(listPiece, kSkeleton.arrBindPoses, bMergeSubMeshes));
  mesh->name = "CombinedMesh";
  kRenderer.setSharedMesh(std::move(mesh));
  kRenderer.setBones(kSkeleton.arrBones);
  kRenderer.setRootBone(kSkeleton.kRootBone);
}

}  // namespace client
