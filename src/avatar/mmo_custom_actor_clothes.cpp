// What the avatar wears.
#include "avatar/avatar_assets.h"
#include "avatar/mmo_custom_actor.h"
#include "engine/core/log.h"
#include "engine/graphics/material.h"
#include "engine/graphics/texture.h"
#include "engine/render/mesh_renderer.h"
#include "engine/render/skinned_mesh_renderer.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"
#include "foundation/bundle_asset.h"
#include "records/mmo_custom_utility.h"
#include "records/mmo_resource_table_manager.h"
#include "tables/game_table_data_util.h"

namespace client {
namespace {

// Turns a fashion or cloth id into a table row, notes it in the avatar's record and brings the
// scene in line with that record. EquipFashion clears the part and hands on to _EquipCloth, which
// needs its steps in order: UpdateClothMaterial provides the renderer and material,
// SetClothMaterialColor paints them, CreateClothFX adds the effect. Tattoos leave this path, since
// they are drawn on the head's material. Rigid clothes hang on a bone and are placed by matrices
// that GatherRenderersToCombine uses as well.
constexpr std::int32_t kMostMaterials = 8;

// An unknown id gives null in silence, a row with a bad part or material index gives null and a
// warning. Callers rely on both ranges: the part picks a slot of the record, and materialIndex
// sets how far UpdateClothMaterial grows the material list, so at most to 8.
const MMOClothData* FindCloth(std::int32_t iClothID) {
  const MMOClothData* cloth = MMOResourceTableManager::Instance().FindClothData(iClothID);
  if (cloth == nullptr) return nullptr;
  const bool fits = cloth->clothPartType > eMMOClothPart::None && cloth->clothPartType < eMMOClothPart::Count &&
                    cloth->materialIndex >= 0 && cloth->materialIndex < kMostMaterials;
  if (!fits) engine::logWarning("Cloth " + std::to_string(iClothID) + " is refused: the avatar has no such part");
  return fits ? cloth : nullptr;
}

// Resource is read only once the row is found. The row is also handed back through kFashion,
// because EquipFashion needs its ColorIndex.
const MMOClothData* FindClothOfFashion(std::int32_t iFashionID, const Data_Fashion*& kFashion) {
  return GameTableDataUtil::Get_Data_Fashion(iFashionID, kFashion) ? FindCloth(kFashion->Resource) : nullptr;
}

// Inner wear is painted on the body, which stays when it is taken off.
const char* PlainBodyOf(eMMOClothPart ePart) {
  if (ePart == eMMOClothPart::InnerUpper) return AvatarAssets::kPlainUpperBody;
  return ePart == eMMOClothPart::InnerLower ? AvatarAssets::kPlainLowerBody : nullptr;
}

}  // namespace

// Both lookups come before the first write, so an id that can't be resolved leaves the old cloth
// on. ColorIndex counts from 1 and the colour sets from 0: 1 becomes set 0, and 0 becomes -1,
// which matches no set.
bool MMOCustomActor::EquipFashion(std::int32_t iFashionID, bool bRevertToOriginalColor, bool bUpdateMisc) {
  if (!IsDressable()) return false;
  const Data_Fashion* fashion = nullptr;
  const MMOClothData* cloth = FindClothOfFashion(iFashionID, fashion);
  if (cloth == nullptr) return false;
  // This zeroes the part's fashionID, so the new id has to be written after it. It passes false to
  // leave the refresh to the end of _EquipCloth.
  UnequipFashion(cloth->clothPartType, false);
  m_kUserCustomData.Cloth(cloth->clothPartType).fashionID = iFashionID;
  return _EquipCloth(cloth->id, bRevertToOriginalColor, fashion->ColorIndex - 1, bUpdateMisc);
}

// The id serves only to find the part. Whatever is worn there comes off, even if it is another
// fashion.
bool MMOCustomActor::UnequipFashion(std::int32_t iFashionID, bool bUpdateMisc) {
  const Data_Fashion* fashion = nullptr;
  const MMOClothData* cloth = FindClothOfFashion(iFashionID, fashion);
  return cloth != nullptr && UnequipFashion(cloth->clothPartType, bUpdateMisc);
}

// The record is cleared even when the result is false because the part has no renderer.
bool MMOCustomActor::UnequipFashion(eMMOClothPart ePart, bool bUpdateMisc) {
  if (!IsDressable()) return false;
  m_kUserCustomData.Cloth(ePart).fashionID = 0;
  return _UnequipCloth(ePart, bUpdateMisc);
}

bool MMOCustomActor::_EquipCloth(std::int32_t iClothID, bool bRevertToOriginalColor, std::int32_t iClothColorIndex,
                                 bool bUpdateMisc) {
  const MMOClothData* cloth = FindCloth(iClothID);
  if (!IsDressable() || cloth == nullptr) return false;
  const eMMOClothPart part = cloth->clothPartType;
  MMOUserClothData& slot = m_kUserCustomData.Cloth(part);
  slot.clothID = iClothID;
  // Has to come before the colours: it may replace the renderer and its materials, and colours set
  // earlier would be lost with them.
  UpdateClothMaterial(*cloth);

  decltype(slot.colors) colors{};
  // The cast turns a negative index into a huge one, so a single comparison refuses both ends. An
  // index of -1 fails it, the colours stay at their defaults, and the warning names set 0.
  const auto set = static_cast<std::size_t>(iClothColorIndex);
  if (set < cloth->defaultColors.size()) {
    colors = cloth->defaultColors[set].colors;
  } else {
    engine::logWarning("Cloth " + std::to_string(iClothID) + " has no colours " + std::to_string(iClothColorIndex + 1));
  }
  if (bRevertToOriginalColor) {
    slot.colors = colors;
  } else {
    // Only the channels that may be changed keep the record's colours. With channels 0 and 2
    // listed, those two come from the record and the others from the cloth's own set. The record
    // itself isn't written here.
    for (const std::uint8_t channel : cloth->changeableColorIndices) {
      if (channel < colors.size()) colors[channel] = slot.colors[channel];
    }
  }
  SetClothMaterialColor(*cloth, colors);

  // An overall takes the place of both others.
  if (part == eMMOClothPart::Upper || part == eMMOClothPart::Lower) UnequipFashion(eMMOClothPart::Onepiece, false);
  if (part == eMMOClothPart::Onepiece) {
    UnequipFashion(eMMOClothPart::Upper, false);
    UnequipFashion(eMMOClothPart::Lower, false);
  }
  CreateClothFX(*cloth);
  if (bUpdateMisc) UpdateMisc();
  return true;
}

// The record and the effect are cleared before the renderer is looked up, so they are gone even if
// there is none. An ordinary cloth's renderer is switched off, not destroyed: ProvideClothRenderer
// can take it up again, and UpdateClothMaterial switches it back on.
bool MMOCustomActor::_UnequipCloth(eMMOClothPart ePart, bool bUpdateMisc) {
  if (!IsDressable()) return false;
  m_kUserCustomData.Cloth(ePart).clothID = 0;
  DestroyClothFX(ePart);
  engine::Renderer* renderer = GetClothRenderer(ePart);
  if (renderer == nullptr) return false;
  if (const int tattoo = MMOCustomUtility::GetTattooIndex(ePart); tattoo >= 0) {
    if (const auto face = renderer->material()) face->setTexture("_MaskTexture" + std::to_string(tattoo), nullptr);
  } else if (const char* body = PlainBodyOf(ePart)) {
    renderer->setSharedMaterial(AvatarAssets::FindMaterial(body));
  } else {
    renderer->object().setActive(false);
  }
  if (bUpdateMisc) UpdateMisc();
  return true;
}

// --- effects of clothes ---

void MMOCustomActor::CreateClothFX(const MMOClothData& kCloth) {
  engine::SceneObject* original = kCloth.fxPath.empty() ? nullptr : LoadTemplate(AvatarAssets::kPrefabs, kCloth.fxPath);
  if (original == nullptr) return;
  engine::SceneObject* bone = m_kSkeleton.FindBone(MMOCustomUtility::GetBoneName(kCloth.fxParentBone));
  // A part has one effect at most, so the earlier one goes before its entry is overwritten.
  DestroyClothFX(kCloth.clothPartType);
  m_dicClothFX[kCloth.clothPartType] = world().clone(*original, bone != nullptr ? bone : &object());
}

void MMOCustomActor::DestroyClothFX(eMMOClothPart ePart) {
  const auto found = m_dicClothFX.find(ePart);
  if (found == m_dicClothFX.end()) return;
  // The entry is erased below even if its object is already gone.
  if (found->second) found->second->destroyNow();
  m_dicClothFX.erase(found);
}

// --- meshes and materials ---

void MMOCustomActor::UpdateClothMaterial(const MMOClothData& kCloth) {
  if (const int tattoo = MMOCustomUtility::GetTattooIndex(kCloth.clothPartType); tattoo >= 0) {
    return UpdateTattoo(kCloth, tattoo);
  }
  engine::Renderer* renderer = ProvideClothRenderer(kCloth);
  renderer->object().setActive(true);
  auto materials = renderer->sharedMaterials();
  const auto slot = static_cast<std::size_t>(kCloth.materialIndex);
  // Grows the list when the index lies beyond it and leaves the other slots as they are: index 2
  // on a list of one makes it three long.
  if (materials.size() <= slot) materials.resize(slot + 1);
  materials[slot] = AvatarAssets::FindMaterial(kCloth.materialPath);
  renderer->setSharedMaterials(std::move(materials));
}

// Tattoo n uses mask n but colour n + 1, because channel 0 of the face is the skin. Tattoo 0 thus
// writes _MaskTexture0, _Color1Base and _Color1Shadow.
void MMOCustomActor::UpdateTattoo(const MMOClothData& kCloth, int iTattoo) {
  const auto face = m_kHeadRenderer ? m_kHeadRenderer->material() : nullptr;
  if (face == nullptr) return;
  face->setTexture("_MaskTexture" + std::to_string(iTattoo), AvatarAssets::FindTexture(kCloth.texturePath));
  const std::string color = "_Color" + std::to_string(iTattoo + 1);
  face->setColor(color + "Base", kCloth.color);
  face->setColor(color + "Shadow", kCloth.color);
  // Runs for tattoo 0 only. A uvIndex of 1 switches the UV0 keyword off and UV1 on, so the two are
  // not on together.
  for (int set = 0; iTattoo == 0 && set < 2; ++set) {
    face->setKeyword("_MASK0_UVSET_UV" + std::to_string(set), set == kCloth.uvIndex);
  }
}

// A renderer of the kind that the cloth needs: one that hangs on a bone, or one that bends with the body.
engine::Renderer* MMOCustomActor::ProvideClothRenderer(const MMOClothData& kCloth) {
  const eMMOClothPart part = kCloth.clothPartType;
  const bool rigid = kCloth.parentBone != eMMOAttachableBone::None;
  engine::Renderer* renderer = GetClothRenderer(part);
  // The casts further down depend on this check: a renderer that is kept has the kind that the
  // cloth needs. A Mesh renderer with a cloth that bends gives true != false and is replaced.
  if (renderer != nullptr && (renderer->kind() == engine::RendererKind::Mesh) != rigid) {
    renderer->object().destroyNow();
    renderer = nullptr;
  }
  const char* name = enumNames(part)[static_cast<std::size_t>(part)];
  const std::shared_ptr<engine::Mesh> mesh = AvatarAssets::FindMesh(kCloth.meshPath);
  if (rigid) {
    engine::SceneObject* bone = m_kSkeleton.FindBone(MMOCustomUtility::GetBoneName(kCloth.parentBone));
    if (bone == nullptr) bone = m_kModel.get();
    if (renderer == nullptr) renderer = world().create(name, bone)->add<engine::MeshRenderer>();
    // A renderer that is used again may still hang on another cloth's bone. The pose kept here
    // doesn't last, as PlaceRigidCloth sets a new local one.
    renderer->object().setParent(bone, engine::Keep::World);
    if (mesh != nullptr) static_cast<engine::MeshRenderer*>(renderer)->setSharedMesh(mesh);
    PlaceRigidCloth(*renderer, part);
  } else {
    if (renderer == nullptr) renderer = CreateSkinnedRenderer(name);
    if (mesh != nullptr) static_cast<engine::SkinnedMeshRenderer*>(renderer)->setSharedMesh(mesh);
  }
  renderer->object().setLayer(object().layer());
  m_dicClothRenderer[part] = renderer;
  return renderer;
}

// Dividing by the model's scale leaves only what happens between model and bone: a bone at 3 in a
// model at 2 gives 1.5. The model must exist.
engine::Vec3 MMOCustomActor::GetBoneScale(const engine::SceneObject& kBone) const {
  return kBone.worldScale() / m_kModel->worldScale();
}

// For parts that ignore the bone's scale, the inverse scale is multiplied from the left, so it
// shrinks the offset as well as the axes. A bone at twice its size gives a factor of 0.5, which
// cancels out under that bone.
engine::Mat4 MMOCustomActor::GetRigidMatrix(const engine::SceneObject* kBone, eMMOClothPart ePart) const {
  engine::Mat4 matrix = m_kSkeleton.GetRestMatrix(kBone);
  if (kBone != nullptr && MMOCustomUtility::IgnoreParentBoneScale(ePart)) {
    matrix = engine::composeMatrix(engine::Vec3(0), engine::kNoRotation, 1.0f / GetBoneScale(*kBone)) * matrix;
  }
  return matrix;
}

// Takes the matrix apart: column 3 is the position, columns 2 and 1 give the direction and the up
// axis. The axis lengths count as size only for parts that ignore the bone's scale; the others get
// 1. It reads the present parent and its scale, so it must run again when either changes.
void MMOCustomActor::PlaceRigidCloth(engine::Renderer& kRenderer, eMMOClothPart ePart) const {
  const engine::Mat4 matrix = GetRigidMatrix(kRenderer.object().parent(), ePart);
  engine::Vec3 size(1);
  if (MMOCustomUtility::IgnoreParentBoneScale(ePart)) {
    for (int axis = 0; axis < 3; ++axis) size[axis] = glm::length(engine::Vec3(matrix[axis]));
  }
  kRenderer.object().setLocalPose(engine::Vec3(matrix[3]),
                                  engine::lookRotation(engine::Vec3(matrix[2]), engine::Vec3(matrix[1])),
                                  size * kRigidMeshScale);
}

}  // namespace client
