// Which parts show, and how the body is shaped.
#include <algorithm>

#include "avatar/avatar_assets.h"
#include "avatar/avatar_frame.h"
#include "avatar/mmo_custom_actor.h"
#include "engine/animation/animator.h"
#include "engine/core/find.h"
#include "engine/render/mesh_renderer.h"
#include "engine/render/skinned_mesh_renderer.h"
#include "engine/scene/world.h"
#include "records/mmo_custom_utility.h"
#include "records/mmo_resource_table_manager.h"

namespace client {
namespace {

// Works out from the worn clothes which parts show, and shapes the skeleton by the sliders.
// UpdateMisc is the full refresh; its core, UpdateHiddenParts, gathers flags from the cloth rows
// and applies them to effects, renderers, body meshes and bones. Slider changes take a shorter way
// through UpdateBodyBone. In each frame onLate adds the avatar's own offsets to the animated pose,
// but only where the animator has just written one, and then decides whether the animator runs
// next.
constexpr int kFramesBetweenUnseenPoses = 8;

// Parts count from 1 and slots from 0, so part 3 has slot 2. Part 0 has no slot and would wrap
// round to a huge index.
std::size_t SlotOf(eMMOClothPart ePart) { return static_cast<std::size_t>(ePart) - 1; }

// Members beyond the flags are ignored, and so are negative ones, which the cast makes huge.
template <class E>
void Mark(std::vector<bool>& arrFlag, const std::vector<E>& listMember) {
  for (const E member : listMember) {
    if (static_cast<std::size_t>(member) < arrFlag.size()) arrFlag[static_cast<std::size_t>(member)] = true;
  }
}

}  // namespace

// The flag is kept even before the avatar is dressed, and takes effect at the next
// UpdateHiddenParts.
void MMOCustomActor::SetClothVisible(eMMOClothPart ePart, bool bVisible) {
  m_arrClothPartHidden[SlotOf(ePart)] = !bVisible;
  if (m_bDressed) UpdateHiddenParts();
}

void MMOCustomActor::HideClothFX(bool bHide) {
  m_bHideClothFX = bHide;
  if (m_bDressed) UpdateHiddenParts();
}

void MMOCustomActor::SetVisibleHiddenMesh(bool bVisible) {
  m_bVisibleHiddenMesh = bVisible;
  if (m_bDressed) UpdateMisc();
}

// UpdateHiddenParts resets the bones and applies the sliders, so UpdateWeaponPetScale, which reads
// the bones' scales, has to come after it.
void MMOCustomActor::UpdateMisc() {
  FinishInitialize();
  if (!m_kModel) return;
  UpdateHiddenParts();
  UpdateAnimatorLayerWeight();
  UpdateSkinMaterial();
  UpdateRootOffset();
  if (m_kTailSimulation) m_kTailSimulation->setActive(m_kUserCustomData.Cloth(eMMOClothPart::Back).clothID > 0);
  UpdateWeaponPetScale();
}

void MMOCustomActor::UpdateHiddenParts() {
  std::vector<bool> bodyParts(static_cast<std::size_t>(eMMOBodyPart::Count));
  std::vector<bool> clothParts(static_cast<std::size_t>(eMMOClothPart::Count));
  std::vector<bool> bones(static_cast<std::size_t>(eMMOScalableBone::Count));
  const MMOResourceTableManager& tables = MMOResourceTableManager::Instance();
  // The order of the slots matters. If the cloth in slot 0 hides part 3, slot 2 is passed over and
  // its own lists aren't marked. A cloth in a later slot can't take back what an earlier one has
  // marked.
  for (std::size_t slot = 0; slot < m_kUserCustomData.clothData.size(); ++slot) {
    const std::int32_t clothID = m_kUserCustomData.clothData[slot].clothID;
    // A cloth that is hidden itself hides nothing below it.
    const MMOClothData* cloth =
        clothID > 0 && !m_arrClothPartHidden[slot] && !clothParts[slot + 1] ? tables.FindClothData(clothID) : nullptr;
    if (cloth == nullptr) continue;
    Mark(bodyParts, cloth->hiddenBodyParts);
    Mark(clothParts, cloth->hiddenClothParts);
    Mark(bones, cloth->scaledBones);
  }
  const bool headHidden = bodyParts[static_cast<std::size_t>(eMMOBodyPart::Body_Head)];
  const bool hasHair =
      m_kUserCustomData.Cloth(eMMOClothPart::Hair).clothID > 0 && !m_arrClothPartHidden[SlotOf(eMMOClothPart::Hair)];
  if (headHidden || hasHair) bodyParts[static_cast<std::size_t>(eMMOBodyPart::Body_Bald)] = true;

  for (int i = 1; i <= kClothSlotCount; ++i) {
    const auto part = static_cast<eMMOClothPart>(i);
    const bool visible = !clothParts[static_cast<std::size_t>(i)] && !m_arrClothPartHidden[SlotOf(part)];
    if (auto* effect = engine::findKey(m_dicClothFX, part)) effect->setActive(visible && !m_bHideClothFX);
    // Uses the renderer's enabled flag and leaves the object's active flag to _UnequipCloth, so
    // showing a part here doesn't bring back a cloth that was taken off.
    if (engine::Renderer* renderer = GetClothRenderer(part)) renderer->setEnabled(visible);
  }

  // The bones are reset before the sliders are applied, so that a repeated refresh starts from the
  // same pose.
  m_kSkeleton.ResetBoneTransform();
  CombineBodyParts(bodyParts);
  UpdateBodyBone(false);
  UpdateBodyBone(true);

  const std::string_view underHat = MMOCustomUtility::GetBoneName(eMMOScalableBone::UnderHat);
  if (engine::SceneObject* bone = m_kSkeleton.FindBone(underHat)) {
    // A scale of 0 shrinks what hangs on this bone to a point, and 1 brings it back when no
    // visible cloth asks for it.
    bone->setLocalScale(engine::Vec3(bones[static_cast<std::size_t>(eMMOScalableBone::UnderHat)] ? 0.0f : 1.0f));
  }
  PlaceNameCard();
  if (headHidden) RebindAnimator();
}

// Above the head and what is worn on it: measured while the bones stand as they were made, and not again in one mesh.
void MMOCustomActor::PlaceNameCard() {
  engine::SceneObject* card = m_kSkeleton.FindBone(kNameCardBone);
  const engine::SceneObject* head = m_kSkeleton.FindBone("head.x");
  if (card == nullptr || head == nullptr) return;
  // A combined avatar uses the place that was measured while it was still in pieces.
  if (!IsCombined()) {
    const engine::SceneObject& hips = *card->parent();
    engine::Vec3 place = card->position();
    // Only the height is replaced. The head's shift from the sliders is added by hand, because the
    // measured top doesn't have it yet.
    place.y = FindTop(*this) + m_kSkeleton.GetCustomShift(*head, hips).y + kNameCardGap;
    m_vecNameCard = hips.toLocal(place);
  }
  card->setLocalPosition(m_vecNameCard);
}

// Leaves out what clothes cover, so that nothing pokes through them.
void MMOCustomActor::CombineBodyParts(const std::vector<bool>& arrBodyPartHidden) {
  // In one mesh there are no separate halves to rebuild.
  if (IsCombined()) return;
  DestroyCombinedBody();
  std::vector<MeshPiece> upper, lower;
  for (int i = 1; i < static_cast<int>(eMMOBodyPart::Count); ++i) {
    const auto part = static_cast<eMMOBodyPart>(i);
    const bool hidden = arrBodyPartHidden[static_cast<std::size_t>(i)];
    if (part == eMMOBodyPart::Body_Head) {
      // The head has a renderer of its own, so it is switched on or off and not merged into a
      // half.
      if (m_kHeadRenderer) m_kHeadRenderer->setEnabled(!hidden);
      continue;
    }
    // Two rules in one line. The bald piece is left out when it is hidden or when
    // m_bVisibleHiddenMesh is set. Any other piece is left out when it is hidden, unless that flag
    // is set.
    if (part == eMMOBodyPart::Body_Bald ? hidden || m_bVisibleHiddenMesh : hidden && !m_bVisibleHiddenMesh) continue;
    // The mesh is looked up by the name of the enum value, so renaming a value changes which mesh
    // is asked for.
    const auto mesh = AvatarAssets::FindMesh(enumNames(part)[static_cast<std::size_t>(i)]);
    if (mesh != nullptr) (MMOCustomUtility::IsUpperBody(part) ? upper : lower).push_back({mesh});
  }
  if (m_kUpperBodyRenderer) MeshCombiner::CombineFast(*m_kUpperBodyRenderer, m_kShared, upper, true);
  if (m_kLowerBodyRenderer) MeshCombiner::CombineFast(*m_kLowerBodyRenderer, m_kShared, lower, true);
}

void MMOCustomActor::UpdateRootOffset() {
  const MMOClothData* shoes =
      MMOResourceTableManager::Instance().FindClothData(m_kUserCustomData.Cloth(eMMOClothPart::Shoes).clothID);
  // Only stored here; UpdateBonePositions adds it to the root in each posed frame. Without shoes
  // it goes back to 0.
  m_fShoeHeight = shoes != nullptr ? shoes->heightOffset : 0;
}

// What is held keeps its size, whatever the sliders do to the bones.
void MMOCustomActor::UpdateWeaponPetScale() {
  for (const eMMOClothPart part : {eMMOClothPart::Weapon, eMMOClothPart::Pet}) {
    engine::Renderer* renderer = GetClothRenderer(part);
    // Only rigid ones have a place on a bone to work out again.
    if (renderer != nullptr && renderer->kind() == engine::RendererKind::Mesh) PlaceRigidCloth(*renderer, part);
  }
  for (auto& [bone, item] : m_dicItemObject) {
    if (!MMOCustomUtility::IgnoreParentBoneScale(bone) || !item.kSceneObject) continue;
    item.kSceneObject->setLocalScale(1.0f / GetBoneScale(*item.kSceneObject->parent()));
  }
}

// --- sliders ---

void MMOCustomActor::UpdateBodyBone(bool bFace) {
  const MMOResourceTableManager& tables = MMOResourceTableManager::Instance();
  // The blink is undone before the sliders move anything, and its pose is saved only after the
  // face's sliders, so what is saved is the shaped face.
  m_kBlink.ResetPose();
  if (bFace) {
    m_kSkeleton.ApplySliders(m_kUserCustomData.faceValues,
                             [&](std::int32_t i) { return tables.FindFaceCustomData(i); });
    m_kBlink.SavePose();
  } else {
    m_kSkeleton.ApplySliders(m_kUserCustomData.bodyValues,
                             [&](std::int32_t i) { return tables.FindBodyCustomData(i); });
  }
}

// An index out of range is ignored. Body sliders change bone scales, so what is held has to be
// scaled again; the face's setters leave that step out.
void MMOCustomActor::UpdateBodyValue(std::int32_t iIndex, std::uint8_t byValue) {
  FinishInitialize();
  const auto place = static_cast<std::size_t>(iIndex);
  if (place >= m_kUserCustomData.bodyValues.size()) return;
  m_kUserCustomData.bodyValues[place] = byValue;
  UpdateBodyBone(false);
  UpdateWeaponPetScale();
}

void MMOCustomActor::UpdateFaceValue(std::int32_t iIndex, std::uint8_t byValue) {
  FinishInitialize();
  const auto place = static_cast<std::size_t>(iIndex);
  if (place >= m_kUserCustomData.faceValues.size()) return;
  m_kUserCustomData.faceValues[place] = byValue;
  UpdateBodyBone(true);
}

void MMOCustomActor::UpdateBodyValues(const decltype(MMOUserCustomData::bodyValues)& arrValue) {
  FinishInitialize();
  m_kUserCustomData.bodyValues = arrValue;
  UpdateBodyBone(false);
  UpdateWeaponPetScale();
}

void MMOCustomActor::UpdateFaceValues(const decltype(MMOUserCustomData::faceValues)& arrValue) {
  FinishInitialize();
  m_kUserCustomData.faceValues = arrValue;
  UpdateBodyBone(true);
}

// Sets only the target and the speed, in weight per second: at speed 2 the change from 1 to 0
// takes half a second. At speed 0 the weight stays where it is.
void MMOCustomActor::SetIgnoreRootOffset(bool bIgnore, float fFadingSpeed) {
  m_fTargetRootOffsetWeight = bIgnore ? 0 : 1;
  m_fRootOffsetFadingSpeed = fFadingSpeed;
}

// --- each frame ---

void MMOCustomActor::onLate() {
  if (!m_kAnimator) return;
  // Where the animation didn't write its pose, what is added to it would pile up.
  if (m_bAnimated) UpdateBonePositions();
  // A missing renderer doesn't count as unseen, so only the ones that exist can hold the animator
  // back.
  const auto unseen = [](const auto& kRenderer) { return kRenderer && !kRenderer->visible(); };
  const bool seen = m_kAnimator->culling == engine::AnimatorCulling::AlwaysAnimate ||
                    !(unseen(m_kUpperBodyRenderer) || unseen(m_kCombinedRenderer));
  // A seen avatar stays at 0 and is posed in each frame. An unseen one counts 1, 2, 3 and is posed
  // at 8, 16 and so on.
  m_iUnseenFrames = seen ? 0 : m_iUnseenFrames + 1;
  // An avatar outside the picture is still posed now and then: one that lies down may reach into it.
  m_bAnimated = m_iUnseenFrames % kFramesBetweenUnseenPoses == 0;
  // The animator goes by this until the next call, which then reads m_bAnimated to learn whether a
  // new pose was written.
  m_kAnimator->setVisible(m_bAnimated);
}

void MMOCustomActor::UpdateBonePositions() {
  // Without a controller no animation writes the pose, so offsets added here would pile up.
  if (!m_kAnimator->controller()) return;
  m_kSkeleton.AddCustomPositions();
  if (m_bBlinkEnabled) m_kBlink.Update(blinkData);
  m_fCurrentRootOffsetWeight = engine::moveTowards(m_fCurrentRootOffsetWeight, m_fTargetRootOffsetWeight,
                                                   m_fRootOffsetFadingSpeed * world().clock().deltaTime());
  engine::SceneObject* root = m_kSkeleton.GetRoot();
  if (root == nullptr) return;
  const engine::Vec3 lifted = root->localPosition() + engine::Vec3(0, m_fShoeHeight, 0);
  // The weight scales the root's whole local position, not only the shoes' height. With the root
  // at height 1, shoes of 0.1 and a weight of 0.5 it ends at 0.55, and a weight of 0 puts it on
  // its parent's origin.
  root->setLocalPosition(lifted * engine::clamp01(m_fCurrentRootOffsetWeight));
}

}  // namespace client
