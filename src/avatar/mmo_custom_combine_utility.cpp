#include "avatar/mmo_custom_combine_utility.h"

#include <algorithm>

#include "avatar/binary_packer.h"
#include "engine/graphics/camera_view.h"
#include "engine/graphics/draw_list.h"
#include "engine/graphics/lighting.h"
#include "engine/graphics/material.h"
#include "engine/graphics/render_target.h"
#include "engine/render/mesh_renderer.h"
#include "engine/render/skinned_mesh_renderer.h"
#include "engine/scene/scene_object.h"

namespace client {
namespace {

using engine::Material;
using engine::Mesh;
using engine::MeshRenderer;
using engine::Rect;
using engine::Renderer;
using engine::RenderTarget;
using engine::SkinnedMeshRenderer;

std::shared_ptr<Mesh> SharedMeshOf(const Renderer* kRenderer) {
  if (const auto* skinned = dynamic_cast<const SkinnedMeshRenderer*>(kRenderer)) return skinned->sharedMesh();
  const auto* plain = dynamic_cast<const MeshRenderer*>(kRenderer);
  return plain != nullptr ? plain->sharedMesh() : nullptr;
}

// One that may be changed; the shared one stays as it is.
std::shared_ptr<Mesh> OwnMeshOf(Renderer* kRenderer) {
  if (auto* plain = dynamic_cast<MeshRenderer*>(kRenderer)) return plain->mesh();
  auto* skinned = dynamic_cast<SkinnedMeshRenderer*>(kRenderer);
  if (skinned == nullptr || skinned->sharedMesh() == nullptr) return nullptr;
  skinned->setSharedMesh(std::make_shared<Mesh>(*skinned->sharedMesh()));
  return skinned->sharedMesh();
}

void DrawPicture(const Renderer& kRenderer, const Mesh& kMesh, RenderTarget& kTarget) {
  engine::CameraView camera;
  camera.target = &kTarget;
  camera.background = {0, 0, 0, 1};
  for (int slot = 0; slot < std::min(kRenderer.materialCount(), kMesh.subMeshCount()); ++slot) {
    if (kRenderer.sharedMaterial(slot) == nullptr) continue;
    Material material(*kRenderer.sharedMaterial(slot));
    material.setKeyword("_IS_TEXTURE_BAKING", true);
    material.setFloat("_Cull", 0);
    engine::drawNow(kMesh, slot, material, 0, engine::Mat4(1), camera, engine::Lighting());
    camera.clear = engine::ClearMode::Nothing;
  }
}

int UVChannelOf(const Renderer& kRenderer) {
  const auto material = kRenderer.sharedMaterial();
  if (material == nullptr) return 0;
  return material->keyword("_TEXTURE_BAKING_UVSET_UV1") ? 1 : material->keyword("_TEXTURE_BAKING_UVSET_UV2") ? 2 : 0;
}

}  // namespace

std::vector<MMOCustomTextureBakeInfo> MMOCustomCombineUtility::BakeTextures(
    std::span<const MMOCustomRendererCombineInfo> listInfo) {
  static Material dilate("MMO/Dilate");
  dilate.setColor("_BackgroundColor", {0, 0, 0, 1});
  std::vector<MMOCustomTextureBakeInfo> bakes;
  for (const MMOCustomRendererCombineInfo& info : listInfo) {
    const std::shared_ptr<Mesh> mesh = SharedMeshOf(info.kRenderer.get());
    if (mesh == nullptr || mesh->data().positions.empty()) continue;
    const auto drawn = engine::takeTarget(info.iTextureSize, info.iTextureSize);
    const auto grown = engine::takeTarget(info.iTextureSize, info.iTextureSize);
    DrawPicture(*info.kRenderer, *mesh, *drawn);
    engine::copyThrough(drawn.get(), grown.get(), dilate);
    engine::giveBack(drawn);
    bakes.push_back({info.kRenderer, grown, UVChannelOf(*info.kRenderer)});
  }
  return bakes;
}

std::shared_ptr<Material> MMOCustomCombineUtility::PackTextures(std::vector<MMOCustomTextureBakeInfo>& listInfo,
                                                                std::shared_ptr<RenderTarget>& kAtlas) {
  std::stable_sort(listInfo.begin(), listInfo.end(), [](const auto& a, const auto& b) {
    return a.kTexture->height() > b.kTexture->height();
  });
  std::vector<std::shared_ptr<RenderTarget>> textures;
  for (const MMOCustomTextureBakeInfo& info : listInfo) textures.push_back(info.kTexture);
  const PackedTextures packed = PackTextures(textures);
  kAtlas = packed.kAtlas;
  if (kAtlas == nullptr) return nullptr;

  auto material = std::make_shared<Material>("MMO/Character/Combined");
  material->name = "PackedMaterial";
  material->setTexture("_ColorTexture", kAtlas);
  for (std::size_t i = 0; i < listInfo.size(); ++i) {
    const std::shared_ptr<Mesh> mesh = OwnMeshOf(listInfo[i].kRenderer.get());
    if (mesh == nullptr) continue;
    MoveTextureCoordinates(mesh->edit(), listInfo[i].iUVChannel, packed.arrRect[i]);
    listInfo[i].kRenderer->setSharedMaterial(material);
  }
  return material;
}

PackedTextures MMOCustomCombineUtility::PackTextures(std::span<const std::shared_ptr<RenderTarget>> arrTexture) {
  struct Size {
    int w, h;
  };
  for (const Size size : {Size{512, 512}, Size{1024, 512}, Size{1024, 1024}}) {
    std::vector<BinaryPacker::Block> blocks;
    for (const auto& texture : arrTexture) blocks.push_back({texture->width(), texture->height(), nullptr});
    BinaryPacker packer(size.w, size.h);
    packer.Fit(blocks);
    if (std::any_of(blocks.begin(), blocks.end(), [](const auto& block) { return block.fit == nullptr; })) continue;

    PackedTextures result{engine::takeTarget(size.w, size.h), {}};
    const auto w = static_cast<float>(size.w), h = static_cast<float>(size.h);
    for (std::size_t i = 0; i < blocks.size(); ++i) {
      const BinaryPacker::Block& block = blocks[i];
      result.arrRect.push_back({static_cast<float>(block.fit->x) / w, static_cast<float>(block.fit->y) / h,
                                static_cast<float>(block.w) / w, static_cast<float>(block.h) / h});
      engine::copyRegion(*arrTexture[i], *result.kAtlas, block.fit->x, block.fit->y);
    }
    result.kAtlas->makeMipmaps();
    return result;
  }
  return {};
}

void MMOCustomCombineUtility::MoveTextureCoordinates(engine::MeshData& kMesh, int iUVChannel, const Rect& kRect) {
  const std::vector<engine::Vec2>& from = kMesh.uvs[static_cast<std::size_t>(iUVChannel)];
  std::vector<engine::Vec2> moved(kMesh.positions.size(), engine::Vec2(kRect.x, kRect.y));
  for (std::size_t i = 0; i < from.size(); ++i) {
    moved[i] += glm::clamp(from[i], 0.0f, 1.0f) * engine::Vec2(kRect.width, kRect.height);
  }
  kMesh.uvs[0] = std::move(moved);
}

void MMOCustomCombineUtility::BindToBone(engine::MeshData& kMesh, std::size_t iBone) {
  engine::BoneWeights weights;
  weights.bones[0] = static_cast<std::uint16_t>(iBone);
  kMesh.weights.assign(kMesh.positions.size(), weights);
}

SkinnedMeshRenderer* MMOCustomCombineUtility::CombineMeshes(std::string strName, const SharedSkeleton& kSkeleton,
                                                            std::span<const MMOCustomRendererCombineInfo> listInfo,
                                                            bool bMergeSubMeshes) {
  std::vector<MeshPiece> pieces;
  for (const MMOCustomRendererCombineInfo& info : listInfo) {
    if (!info.kRenderer) continue;
    engine::SceneObject& object = info.kRenderer->object();
    std::shared_ptr<Mesh> mesh = SharedMeshOf(info.kRenderer.get());
    if (mesh != nullptr && info.kRenderer->kind() == engine::RendererKind::Mesh) {
      mesh = OwnMeshOf(info.kRenderer.get());
      const auto& bones = kSkeleton.arrBones;
      const auto bone = std::find(bones.begin(), bones.end(), object.parent());
      // What hangs on no bone of the figure moves with its first one.
      BindToBone(mesh->edit(), bone != bones.end() ? static_cast<std::size_t>(bone - bones.begin()) : 0);
    }
    if (mesh != nullptr) pieces.push_back({std::move(mesh), info.kMatrix});
    object.destroyNow();
  }
  return MeshCombiner::CombineFast(std::move(strName), kSkeleton, pieces, bMergeSubMeshes);
}

}  // namespace client
