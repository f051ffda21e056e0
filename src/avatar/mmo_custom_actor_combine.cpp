// The avatar as one mesh with one picture, which is drawn much faster.
#include <algorithm>

#include "avatar/mmo_custom_actor.h"
#include "avatar/mmo_custom_combine_utility.h"
#include "engine/graphics/material.h"
#include "engine/graphics/render_target.h"
#include "engine/render/mesh_renderer.h"
#include "engine/render/skinned_mesh_renderer.h"
#include "engine/scene/scene_object.h"

namespace client {
namespace {

// Merges body, head and visible clothes into one skinned mesh with baked textures, and takes it
// apart again. GatherRenderersToCombine lists the pieces, then Combine bakes their textures, joins
// their meshes and destroys the cloth renderers, in that order because the list points to those
// renderers. Uncombine can't bring the old renderers back, so it builds new ones and dresses them
// from the record. Held items stay objects of their own and only change their material.
constexpr int kBodyTextureSize = 256;

int TextureSizeOf(eMMOClothPart ePart) {
  switch (ePart) {
    case eMMOClothPart::Hair:
    case eMMOClothPart::Onepiece:
      return 256;
    case eMMOClothPart::Eye:
    case eMMOClothPart::Socks:
    case eMMOClothPart::Glasses:
    case eMMOClothPart::Mask:
      return 64;
    default:
      return 128;
  }
}

// Clothes are hidden in two ways: UpdateHiddenParts disables the renderer, _UnequipCloth switches
// its object off. Either one keeps a piece out of the mesh.
bool Shows(const engine::Renderer* kRenderer) {
  return kRenderer != nullptr && kRenderer->enabled() && kRenderer->object().activeSelf();
}

}  // namespace

std::vector<MMOCustomRendererCombineInfo> MMOCustomActor::GatherRenderersToCombine() {
  std::vector<std::shared_ptr<engine::Material>> bodyMaterials;
  std::vector<MMOCustomRendererCombineInfo> body, parts;
  for (engine::SkinnedMeshRenderer* renderer : {m_kUpperBodyRenderer.get(), m_kLowerBodyRenderer.get()}) {
    if (renderer == nullptr) continue;
    // Materials and meshes are pushed together, so a missing half leaves both lists in step.
    bodyMaterials.push_back(renderer->sharedMaterial());
    body.push_back({renderer});
  }
  auto* merged = MMOCustomCombineUtility::CombineMeshes("Body_Combined", m_kShared, body, false);
  merged->setSharedMaterials(std::move(bodyMaterials));
  parts.push_back({merged, kBodyTextureSize});
  if (Shows(m_kHeadRenderer.get())) parts.push_back({m_kHeadRenderer.get(), kBodyTextureSize});

  for (const auto& [part, renderer] : m_dicClothRenderer) {
    // Keeps a renderer from being merged twice, should it be entered under several parts or be the
    // head's.
    const auto isListed = [&renderer = renderer](const auto& info) { return info.kRenderer == renderer; };
    if (!Shows(renderer.get()) || std::any_of(parts.begin(), parts.end(), isListed)) continue;
    engine::Mat4 matrix(1);
    if (renderer->kind() == engine::RendererKind::Mesh) {
      const engine::SceneObject* bone = renderer->object().parent();
      // Gives the merged mesh the place that PlaceRigidCloth gives the single one, with the same
      // kRigidMeshScale. For a part that follows its bone's scale the first two matrices cancel
      // out and only that factor remains.
      matrix = glm::inverse(m_kSkeleton.GetRestMatrix(bone)) * GetRigidMatrix(bone, part) *
               engine::composeMatrix(engine::Vec3(0), engine::kNoRotation, engine::Vec3(kRigidMeshScale));
    }
    parts.push_back({renderer, TextureSizeOf(part), matrix});
  }
  return parts;
}

bool MMOCustomActor::Combine() {
  if (!IsDressable()) return false;
  const std::vector<MMOCustomRendererCombineInfo> parts = GatherRenderersToCombine();
  const auto material = MMOCustomCombineUtility::BakeTextures(parts, m_listBakedTextures);
  m_kCombinedRenderer = MMOCustomCombineUtility::CombineMeshes("All_Combined", m_kShared, parts, true);
  m_kCombinedRenderer->object().setLayer(object().layer());
  if (material != nullptr) m_kCombinedRenderer->setSharedMaterial(material);
  // What didn't show is made anew when the avatar is taken apart.
  for (auto& [part, renderer] : m_dicClothRenderer) {
    if (renderer) renderer->object().destroyNow();
  }
  m_dicClothRenderer.clear();
  for (auto& [bone, item] : m_dicItemObject) {
    // Fish are created without a combined material and keep the one they have.
    if (item.kCombinedMaterial == nullptr) continue;
    for (const auto& renderer : item.arrMeshRenderer) {
      if (renderer) renderer->setSharedMaterial(item.kCombinedMaterial);
    }
  }
  RefreshAnimator();
  m_fCombinedHeight = m_kCombinedRenderer->bounds().size().y;
  return true;
}

// Effects go first, then the merged mesh and its textures, and only then are body and clothes
// built again. The animator is refreshed last, when the new renderers are there.
bool MMOCustomActor::Uncombine() {
  if (!IsCombined()) return false;
  while (!m_dicClothFX.empty()) DestroyClothFX(m_dicClothFX.begin()->first);
  DestroyCombinedAssets();
  CreateBodyRenderer();
  SetupClothRenderer();
  DressRecord();
  RefreshAnimator();
  return true;
}

// The entries are moved from when the textures are given back, so the list must be cleared with
// them.
void MMOCustomActor::DestroyCombinedAssets() {
  for (auto& texture : m_listBakedTextures) engine::giveBack(std::move(texture));
  m_listBakedTextures.clear();
  if (m_kCombinedRenderer) m_kCombinedRenderer->object().destroyNow();
  m_kCombinedRenderer.reset();
}

// Takes only the meshes off the two halves. The renderers stay, and CombineBodyParts fills them
// again.
void MMOCustomActor::DestroyCombinedBody() {
  for (engine::SkinnedMeshRenderer* renderer : {m_kUpperBodyRenderer.get(), m_kLowerBodyRenderer.get()}) {
    if (renderer != nullptr) renderer->setSharedMesh(nullptr);
  }
}

}  // namespace client
