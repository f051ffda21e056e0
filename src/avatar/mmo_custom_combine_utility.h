#pragma once

#include <memory>
#include <span>
#include <string>
#include <vector>

#include "avatar/mesh_combiner.h"
#include "engine/core/ref.h"

namespace engine {
class Material;
class RenderTarget;
class Renderer;
}  // namespace engine

namespace client {

// A part that is to be combined with others.
struct MMOCustomRendererCombineInfo {
  engine::Ref<engine::Renderer> kRenderer;
  int iTextureSize = 0;  // edge of the picture that it gets
  engine::Mat4 kMatrix{1};
};

// Where pictures lie beside each other on a larger one.
struct PackedTextures {
  int iWidth = 0, iHeight = 0;        // 0 where they didn't fit
  std::vector<engine::Rect> arrRect;  // each one's share of it
};

// Makes one mesh, one picture and one material of many: first every part's look is drawn into a place of
// its own on one picture, and then the meshes are joined.
class MMOCustomCombineUtility {
 public:
  // Draws all parts on one atlas and leads their meshes there; none, and nothing changed, where it has no room.
  // The textures are the caller's to give back.
  static std::shared_ptr<engine::Material> BakeTextures(std::span<const MMOCustomRendererCombineInfo> listInfo,
                                                        std::vector<std::shared_ptr<engine::RenderTarget>>& listBaked);
  // Finds places for squares of these sizes, which come largest first.
  static PackedTextures PackTextures(std::span<const int> arrSize);
  // The parts' objects are gone afterwards.
  static engine::SkinnedMeshRenderer* CombineMeshes(std::string strName, const SharedSkeleton& kSkeleton,
                                                    std::span<const MMOCustomRendererCombineInfo> listInfo,
                                                    bool bMergeSubMeshes);

  // Moves one set of texture coordinates into a part of the atlas, as the first set.
  static void MoveTextureCoordinates(engine::MeshData& kMesh, int iUVChannel, const engine::Rect& kRect);
  // Ties all of a stiff mesh to one bone.
  static void BindToBone(engine::MeshData& kMesh, std::size_t iBone);
};

}  // namespace client
