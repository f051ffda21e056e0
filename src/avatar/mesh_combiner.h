#pragma once

#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/core/ref.h"
#include "engine/graphics/mesh.h"

namespace engine {
class SceneObject;
class SkinnedMeshRenderer;
}  // namespace engine

namespace client {

// The bones that all parts of a figure share.
struct SharedSkeleton {
  engine::Ref<engine::SceneObject> kRootBone;
  std::vector<engine::Ref<engine::SceneObject>> arrBones;
  std::vector<engine::Mat4> arrBindPoses;
};

// Meshes that hang on a bone are drawn where they lie on the figure, at a hundredth of its size.
inline constexpr float kRigidMeshScale = 100;

struct MeshPiece {
  std::shared_ptr<engine::Mesh> kMesh;
  engine::Mat4 kMatrix{1};  // from its own space to the figure's
};

// Makes one skinned mesh of several.
class MeshCombiner {
 public:
  // Lists that only some pieces have are filled up for the others. Sub-meshes keep their order.
  static engine::MeshData Merge(std::span<const MeshPiece> listPiece, std::vector<engine::Mat4> arrBindPoses,
                                bool bMergeSubMeshes);

  // On an object of its own, where the figure stands.
  static engine::SkinnedMeshRenderer* CombineFast(std::string strName, const SharedSkeleton& kSkeleton,
                                                  std::span<const MeshPiece> listPiece, bool bMergeSubMeshes);
  static void CombineFast(engine::SkinnedMeshRenderer& kRenderer, const SharedSkeleton& kSkeleton,
                          std::span<const MeshPiece> listPiece, bool bMergeSubMeshes);

  // A new object beside the figure's bones.
  static engine::SceneObject* CreateBesideBones(std::string strName, const SharedSkeleton& kSkeleton);
};

}  // namespace client
