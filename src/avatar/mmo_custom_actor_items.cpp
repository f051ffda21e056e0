// What the avatar holds.
#include "avatar/avatar_assets.h"
#include "avatar/mmo_custom_actor.h"
#include "engine/animation/clip_player.h"
#include "engine/render/mesh_renderer.h"
#include "engine/scene/world.h"
#include "foundation/bundle_asset.h"
#include "records/mmo_custom_utility.h"
#include "records/mmo_resource_table_manager.h"
#include "tables/game_table_data_util.h"

namespace client {
// Keeps what is held for each bone in two places: the item's id in the record and its cloned
// object in m_dicItemObject. EquipItem and UnequipItem make their change between
// PrepareItemChange, which may take a combined avatar apart, and FinishItemChange, which may
// combine it again. An id can stand in the record without an object, when the bone or the template
// isn't found. Bones outside the record's range read as 0 here and are refused by the two setters.
std::int32_t MMOCustomActor::GetEquipItemID(eMMOAttachableBone eBone) const {
  const auto place = static_cast<std::size_t>(eBone);
  return place < m_kUserCustomData.equipItemID.size() ? m_kUserCustomData.equipItemID[place] : 0;
}

const MMOItemData* MMOCustomActor::FindHeldItem(eMMOAttachableBone eBone) const {
  const Data_Item* row = nullptr;
  if (!GameTableDataUtil::Get_Data_Item(GetEquipItemID(eBone), row)) return nullptr;
  return MMOResourceTableManager::Instance().FindItemData(row->Resource);
}

engine::SceneObject* MMOCustomActor::GetEquipItemObject(eMMOAttachableBone eBone) const {
  const auto found = m_dicItemObject.find(eBone);
  return found != m_dicItemObject.end() ? found->second.kSceneObject.get() : nullptr;
}

// Reaches only the objects that exist now. The wish isn't stored, so an item created later isn't
// hidden by it.
void MMOCustomActor::HideItems(bool bHide) {
  for (auto& [bone, item] : m_dicItemObject) {
    if (item.kSceneObject) item.kSceneObject->setActive(!bHide);
  }
}

// IsDressable is asked last, so that it judges the avatar after it has been taken apart.
bool MMOCustomActor::PrepareItemChange(bool bAllowUncombine) {
  FinishInitialize();
  if (IsCombined() && bAllowUncombine) Uncombine();
  return IsDressable();
}

// Needs the same bAllowUncombine as PrepareItemChange got. It goes by m_bCombine, the wish to be
// combined, since the avatar may be in pieces at this point.
void MMOCustomActor::FinishItemChange(bool bUpdateMisc, bool bAllowUncombine) {
  if (bUpdateMisc) UpdateAnimatorLayerWeight();
  if (m_bCombine && bAllowUncombine) Combine();
}

// The record and the old object are touched only after both lookups succeed, so an unknown item
// leaves the old one in place.
bool MMOCustomActor::EquipItem(eMMOAttachableBone eBone, std::int32_t iItemID, bool bUpdateMisc, bool bAllowUncombine) {
  const auto place = static_cast<std::size_t>(eBone);
  if (place >= m_kUserCustomData.equipItemID.size() || !PrepareItemChange(bAllowUncombine)) return false;
  const Data_Item* row = nullptr;
  if (!GameTableDataUtil::Get_Data_Item(iItemID, row)) return false;
  const MMOItemData* item = MMOResourceTableManager::Instance().FindItemData(row->Resource);
  if (item == nullptr) return false;
  m_kUserCustomData.equipItemID[place] = iItemID;
  // CreateItemObject may return without making anything. Removing first means that the bone is
  // then empty and doesn't go on showing the old item.
  RemoveItemObject(eBone);
  CreateItemObject(eBone, *item,
                   row->Type == Data_Item::kFish         ? Held::Fish
                   : row->Type == Data_Item::kOtherCatch ? Held::FlatFish
                                                         : Held::Thing);
  FinishItemChange(bUpdateMisc, bAllowUncombine);
  return true;
}

// Also returns true when nothing was held there.
bool MMOCustomActor::UnequipItem(eMMOAttachableBone eBone, bool bUpdateMisc, bool bAllowUncombine) {
  const auto place = static_cast<std::size_t>(eBone);
  if (place >= m_kUserCustomData.equipItemID.size() || !PrepareItemChange(bAllowUncombine)) return false;
  m_kUserCustomData.equipItemID[place] = 0;
  RemoveItemObject(eBone);
  FinishItemChange(bUpdateMisc, bAllowUncombine);
  return true;
}

void MMOCustomActor::RemoveItemObject(eMMOAttachableBone eBone) {
  const auto found = m_dicItemObject.find(eBone);
  if (found == m_dicItemObject.end()) return;
  if (found->second.kSceneObject) found->second.kSceneObject->destroyNow();
  m_dicItemObject.erase(found);
}

void MMOCustomActor::CreateItemObject(eMMOAttachableBone eBone, const MMOItemData& kItem, Held eKind) {
  engine::SceneObject* bone = m_kSkeleton.FindBone(MMOCustomUtility::GetBoneName(eBone));
  if (bone == nullptr || kItem.meshPath.empty()) return;
  const bool fish = eKind != Held::Thing;
  engine::SceneObject* original = LoadTemplate(fish ? AvatarAssets::kFish : AvatarAssets::kPrefabs, kItem.meshPath);
  if (original == nullptr) return;
  ItemObject item;
  item.kSceneObject = world().clone(*original, bone);
  item.kSceneObject->setLayerBelow(object().layer());
  const bool keepsSize = MMOCustomUtility::IgnoreParentBoneScale(eBone);
  // Cancels the bone's own scaling: a bone at 1.25 of the model gives the item 0.8.
  item.kSceneObject->setLocalScale(keepsSize ? 1.0f / GetBoneScale(*bone) : engine::Vec3(1));
  // Takes in inactive children too, so that Combine changes their material along with the rest.
  for (engine::MeshRenderer* renderer : item.kSceneObject->allBelow<engine::MeshRenderer>(engine::Include::Inactive)) {
    item.arrMeshRenderer.emplace_back(renderer);
  }
  if (fish) {
    PlaceFish(*item.kSceneObject, kItem, eKind == Held::FlatFish);
  } else {
    item.kCombinedMaterial = AvatarAssets::FindMaterial(kItem.materialPath);
  }
  m_dicItemObject[eBone] = std::move(item);
}

// Scales and moves the first child but turns the holder. The turn is multiplied from the right, so
// it is made in the holder's own axes, on top of the rotation it already has. For a fish held in
// both arms, that turn is used even if the fish is flat.
void MMOCustomActor::PlaceFish(engine::SceneObject& kHolder, const MMOItemData& kData, bool bFlat) const {
  engine::SceneObject* fish = kHolder.child(0);
  if (fish == nullptr) return;
  // uiScale counts only for an avatar that isn't meant to be combined: scale 2 with uiScale 0.5
  // gives 1 there and 2 otherwise.
  fish->setLocalScale(engine::Vec3(m_bCombine ? kData.scale : kData.scale * kData.uiScale));
  fish->setLocalPosition(kData.useBothArms ? engine::Vec3(0) : fish->localPosition() * kData.scale);
  const engine::Vec3 turn = kData.useBothArms ? engine::Vec3(0, 180, 0)
                            : bFlat           ? engine::Vec3(0, 90, 90)
                                              : engine::Vec3(0);
  kHolder.setLocalRotation(kHolder.localRotation() * engine::fromEuler(turn));
  if (auto* player = fish->get<engine::ClipPlayer>()) player->play("Flop");
}

}  // namespace client
