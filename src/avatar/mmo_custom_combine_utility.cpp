/*
 * Turns many renderers into one textured mesh in two steps. BakeTextures packs a square for each
 * part, draws the parts' materials in texture space into a light and a shadow atlas, and then
 * rewrites the meshes' first UV set and the renderers' material to match. CombineMeshes binds
 * stiff meshes to a bone, hands all pieces to MeshCombiner and destroys their objects, so the
 * baking has to come first, while the renderers still exist. Both steps read meshes through
 * SharedMeshOf and go through OwnMeshOf before they change one.
 */
#include "avatar/mmo_custom_combine_utility.h"

#include <algorithm>
#include <deque>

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
using engine::Vec2;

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
  // The copy takes the shared mesh's place in this renderer alone, so SharedMeshOf finds the
  // changed one from then on. A second call copies again.
  skinned->setSharedMesh(std::make_shared<Mesh>(*skinned->sharedMesh()));
  return skinned->sharedMesh();
}

// The first material decides for the whole part, and UV1 wins where both keywords are set. The
// result is used directly as an index into the mesh's UV sets.
int UVChannelOf(const Renderer& kRenderer) {
  const auto material = kRenderer.sharedMaterial();
  if (material == nullptr) return 0;
  return material->keyword("_TEXTURE_BAKING_UVSET_UV1") ? 1 : material->keyword("_TEXTURE_BAKING_UVSET_UV2") ? 2 : 0;
}

enum class Tone { Light, Shadow };

// A rectangle for each part that covers what its first material's triangles lie on, and a little around it. Not below
// the others: from afar, eyelashes would fade into the skin around them.
Mesh GroundsOf(std::span<const MMOCustomRendererCombineInfo> listPart) {
  constexpr float kAround = 0.02f;  // so that the picture's smaller copies are clean at the edges, too
  engine::MeshData grounds;
  for (const MMOCustomRendererCombineInfo& part : listPart) {
    const engine::MeshData& mesh = SharedMeshOf(part.kRenderer.get())->data();
    const std::vector<Vec2>& uvs = mesh.uvs[static_cast<std::size_t>(UVChannelOf(*part.kRenderer))];
    // Added before a part can be skipped, so that submesh i stays the ground of part i;
    // DrawPictures counts on that.
    auto& corners = grounds.subMeshes.emplace_back();
    if (uvs.empty() || mesh.subMeshes.empty()) continue;
    // The start values are the wrong way round so that the first index sets both. Coordinates from
    // 0.2 to 0.5 give a rectangle from 0.18 to 0.52; without any index the two corners still span
    // the whole square.
    Vec2 low(1), high(0);
    for (const std::uint32_t index : mesh.subMeshes[0]) {
      low = glm::min(low, uvs[index] - kAround);
      high = glm::max(high, uvs[index] + kAround);
    }
    const auto first = static_cast<std::uint32_t>(grounds.positions.size());
    for (const Vec2 corner : {low, Vec2(low.x, high.y), high, Vec2(high.x, low.y)}) {
      grounds.positions.emplace_back(corner, 0);
      // Every set gets the same corner, as the part's material may read any of them. A corner at
      // 1.02 gets the coordinate 1.
      for (auto& set : grounds.uvs) set.push_back(glm::clamp(corner, 0.0f, 1.0f));
    }
    // Two triangles along the diagonal from low to high. All grounds share one list of vertices,
    // so a second one starts at 4: 4, 5, 6 and 4, 6, 7.
    corners = {first, first + 1, first + 2, first, first + 2, first + 3};
  }
  return Mesh(std::move(grounds));
}

void Draw(engine::DrawList& kList, RenderTarget& kTarget) {
  engine::CameraView camera;
  camera.target = &kTarget;
  // Spreads the unit square over the whole target: 0 goes to -1, 0.5 to 0 and 1 to 1.
  camera.projection = engine::composeMatrix({-1, -1, 0}, engine::kNoRotation, {2, 2, 1});
  kList.draw(camera, engine::Lighting());
}

// The parts' looks as pictures, each in its place; all in one go, as each change of a target costs time. Triangles
// without an area there, as those of a bald head, show the ground.
void DrawPictures(std::span<const MMOCustomRendererCombineInfo> listPart, std::span<const Rect> arrPlace,
                  const Mesh& kGrounds, Tone eTone, RenderTarget& kTriangles, RenderTarget& kGround) {
  // A deque leaves its elements where they are when it grows at its end, so references to earlier
  // materials stay valid until both lists are drawn. A vector could move them.
  std::deque<Material> materials;
  engine::DrawList triangles, ground;
  for (std::size_t i = 0; i < listPart.size(); ++i) {
    const Renderer& renderer = *listPart[i].kRenderer;
    const std::shared_ptr<Mesh> mesh = SharedMeshOf(&renderer);
    const Rect& place = arrPlace[i];
    // Shrinks the unit square into the part's place: with x 0.5 and width 0.25, 0 lands on 0.5 and
    // 1 on 0.75.
    const engine::Mat4 matrix =
        engine::composeMatrix({place.x, place.y, 0}, engine::kNoRotation, {place.width, place.height, 1});
    for (int slot = 0; slot < std::min(renderer.materialCount(), mesh->subMeshCount()); ++slot) {
      if (renderer.sharedMaterial(slot) == nullptr) continue;
      // A copy, since the settings for baking must not reach others that use the shared material.
      Material& material = materials.emplace_back(*renderer.sharedMaterial(slot));
      material.setKeyword("_IS_TEXTURE_BAKING", true);
      material.setFloat("_Cull", 0);
      material.setFloat("_BakesShadow", eTone == Tone::Shadow ? 1 : 0);
      material.setRenderQueue(material.renderQueue() + slot);  // later ones cover earlier ones
      triangles.add(*mesh, slot, material, matrix);
      // Grounds are made from the first submesh, so only the first slot's material fits them. A
      // part whose first slot is empty gets no ground.
      if (slot == 0) ground.add(kGrounds, static_cast<int>(i), material, matrix);
    }
  }
  Draw(triangles, kTriangles);
  Draw(ground, kGround);
}

std::shared_ptr<RenderTarget> DrawAtlas(std::span<const MMOCustomRendererCombineInfo> listPart,
                                        const PackedTextures& kPlaces, const Mesh& kGrounds, Tone eTone) {
  // The places are shares of the atlas and not pixels, so the same ones serve both sizes: 1024 by
  // 512 for light becomes 512 by 256 for shadow.
  const int smaller = eTone == Tone::Shadow ? 2 : 1;  // half the size is enough: details hardly show in shadow
  const auto take = [&] {
    return engine::takeTarget(kPlaces.iWidth / smaller, kPlaces.iHeight / smaller, engine::Depth::No);
  };
  const auto drawn = take(), atlas = take();
  DrawPictures(listPart, kPlaces.arrRect, kGrounds, eTone, *drawn, *atlas);
  Material dilate("MMO/Dilate");
  dilate.setColor("_BackgroundColor", {0, 0, 0, 1});
  // The atlas already holds the grounds here; the triangles come on top of them from their own
  // target.
  engine::copyThrough(drawn.get(), atlas.get(), dilate);
  // Only the helper target goes back. The atlas leaves through listBaked and is the caller's.
  engine::giveBack(drawn);
  atlas->makeMipmaps();
  return atlas;
}

}  // namespace

std::shared_ptr<Material> MMOCustomCombineUtility::BakeTextures(std::span<const MMOCustomRendererCombineInfo> listInfo,
                                                                std::vector<std::shared_ptr<RenderTarget>>& listBaked) {
  std::vector<MMOCustomRendererCombineInfo> parts;
  for (const MMOCustomRendererCombineInfo& info : listInfo) {
    const std::shared_ptr<Mesh> mesh = SharedMeshOf(info.kRenderer.get());
    // GroundsOf and DrawPictures use the mesh without a check, so parts that have none must drop
    // out here. They keep their old material.
    if (mesh != nullptr && !mesh->data().positions.empty()) parts.push_back(info);
  }
  // PackTextures wants the largest first. From here on place i belongs to parts[i], not to
  // listInfo[i]; equal sizes keep their order.
  std::stable_sort(parts.begin(), parts.end(),
                   [](const auto& a, const auto& b) { return a.iTextureSize > b.iTextureSize; });
  std::vector<int> sizes;
  for (const MMOCustomRendererCombineInfo& part : parts) sizes.push_back(part.iTextureSize);
  const PackedTextures places = PackTextures(sizes);
  if (places.iWidth == 0) return nullptr;

  auto material = std::make_shared<Material>("MMO/Character/Combined");
  material->name = "PackedMaterial";
  const Mesh grounds = GroundsOf(parts);
  for (const auto& [name, tone] : {std::pair{"_ColorTexture", Tone::Light}, {"_ShadowTexture", Tone::Shadow}}) {
    listBaked.push_back(DrawAtlas(parts, places, grounds, tone));
    material->setTexture(name, listBaked.back());
  }
  // Only now, with both atlases drawn, may meshes and materials change: the drawing reads the old
  // coordinates and the old materials.
  for (std::size_t i = 0; i < parts.size(); ++i) {
    Renderer& renderer = *parts[i].kRenderer;
    // UVChannelOf asks the old material for its keywords, so this has to come before the new one
    // is set.
    MoveTextureCoordinates(OwnMeshOf(&renderer)->edit(), UVChannelOf(renderer), places.arrRect[i]);
    renderer.setSharedMaterial(material);
  }
  return material;
}

// Tries three atlas sizes from small to large and takes the first that holds every square. Two
// squares of 512 have too much area for 512 by 512, and three have too much for 1024 by 512.
PackedTextures MMOCustomCombineUtility::PackTextures(std::span<const int> arrSize) {
  struct Size {
    int w, h;
  };
  for (const Size size : {Size{512, 512}, Size{1024, 512}, Size{1024, 1024}}) {
    // Fit leaves its result in the blocks, so each attempt starts with new ones.
    std::vector<BinaryPacker::Block> blocks;
    for (const int edge : arrSize) blocks.push_back({edge, edge, nullptr});
    BinaryPacker packer(size.w, size.h);
    packer.Fit(blocks);
    if (std::any_of(blocks.begin(), blocks.end(), [](const auto& block) { return block.fit == nullptr; })) continue;

    PackedTextures result{size.w, size.h, {}};
    const auto w = static_cast<float>(size.w), h = static_cast<float>(size.h);
    // Pixels become shares here: a block of 256 at x 512 on a width of 1024 gets x 0.5 and width
    // 0.25.
    for (const BinaryPacker::Block& block : blocks) {
      result.arrRect.push_back({static_cast<float>(block.fit->x) / w, static_cast<float>(block.fit->y) / h,
                                static_cast<float>(block.w) / w, static_cast<float>(block.h) / h});
    }
    return result;
  }
  return {};
}

void MMOCustomCombineUtility::MoveTextureCoordinates(engine::MeshData& kMesh, int iUVChannel, const Rect& kRect) {
  const std::vector<engine::Vec2>& from = kMesh.uvs[static_cast<std::size_t>(iUVChannel)];
  // Built aside, because the source may be the first set itself. Each vertex starts at the place's
  // corner and stays there if the mesh has no coordinates in that channel. The source must not be
  // longer than the list of positions.
  std::vector<engine::Vec2> moved(kMesh.positions.size(), engine::Vec2(kRect.x, kRect.y));
  for (std::size_t i = 0; i < from.size(); ++i) {
    // Clamping keeps a part out of its neighbours' places. With x 0.25 and width 0.5, a coordinate
    // of 0.5 becomes 0.5 and one of 1.3 becomes 0.75.
    moved[i] += glm::clamp(from[i], 0.0f, 1.0f) * engine::Vec2(kRect.width, kRect.height);
  }
  kMesh.uvs[0] = std::move(moved);
}

// Replaces whatever weights the mesh had, one entry for each vertex. The bone's index has to fit
// into 16 bits.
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
      // The weights are about to change, so the shared mesh must not be the one that is edited.
      mesh = OwnMeshOf(info.kRenderer.get());
      const auto& bones = kSkeleton.arrBones;
      const auto bone = std::find(bones.begin(), bones.end(), object.parent());
      // What hangs on no bone of the figure moves with its first one.
      BindToBone(mesh->edit(), bone != bones.end() ? static_cast<std::size_t>(bone - bones.begin()) : 0);
    }
    if (mesh != nullptr) pieces.push_back({std::move(mesh), info.kMatrix});
    // The piece holds the mesh itself, so the object can go before the meshes are joined. Objects
    // without a mesh go as well.
    object.destroyNow();
  }
  return MeshCombiner::CombineFast(std::move(strName), kSkeleton, pieces, bMergeSubMeshes);
}

}  // namespace client
