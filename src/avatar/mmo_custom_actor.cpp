/*
 * Prepares the model's bones and renderers once, then dresses it from a record as often as asked.
 * Initialize does so at once, while InitializeLater only stores the record and queues the avatar
 * until FinishInitialize is called. Both ways end in SetCustomData, which takes a combined avatar
 * apart, shapes the bones, puts everything on and combines again if wanted. m_bWaiting tells
 * whether a stored record is still to be put on.
 */
#include "avatar/mmo_custom_actor.h"

#include <utility>

#include "avatar/avatar_assets.h"
#include "avatar/mmo_dress_queue.h"
#include "engine/animation/animator.h"
#include "engine/core/find.h"
#include "engine/core/log.h"
#include "engine/graphics/material.h"
#include "engine/render/skinned_mesh_renderer.h"
#include "engine/scene/description.h"
#include "engine/scene/world.h"
#include "records/mmo_custom_utility.h"

namespace client {

void MMOCustomActor::describe(engine::Description& d) { d.field("blinkData", &MMOCustomActor::blinkData); }

void MMOCustomActor::onCreate() {
  m_kModel = object().child(0);
  if (!m_kModel) return engine::logWarning("The avatar " + object().path() + " has no model");
  // The body comes first, because inner wear and tattoos are mapped to the renderers made there.
  // Likewise the blink below looks up its bones in the skeleton, so that must be set up before.
  SetupBodyRenderer();
  SetupClothRenderer();
  m_kAnimator = m_kModel->get<engine::Animator>();
  if (engine::SceneObject* root = m_kModel->find("root")) m_kSkeleton.Setup(*root);
  m_kBlink.Init(blinkData, m_kSkeleton);
  m_kTailSimulation = m_kModel->find("Cloth_Tail");
}

void MMOCustomActor::SetupBodyRenderer() {
  m_kHeadRenderer = m_kModel->find<engine::SkinnedMeshRenderer>("Head");
  if (auto* body = m_kModel->find<engine::SkinnedMeshRenderer>("Body")) {
    // Bones and bind poses are copied out before the old body is destroyed; the upper and lower
    // body that replace it, and clothes made later, hang on them.
    m_kShared.kRootBone = body->rootBone();
    m_kShared.arrBones = body->bones();
    if (body->sharedMesh()) m_kShared.arrBindPoses = body->sharedMesh()->data().bindPoses;
    body->object().destroyNow();
  }
  CreateBodyRenderer();
}

engine::SkinnedMeshRenderer* MMOCustomActor::CreateSkinnedRenderer(std::string strName) {
  auto* renderer = MeshCombiner::CreateBesideBones(std::move(strName), m_kShared)->add<engine::SkinnedMeshRenderer>();
  renderer->object().setLayer(object().layer());
  renderer->setBones(m_kShared.arrBones);
  renderer->setRootBone(m_kShared.kRootBone);
  return renderer;
}

void MMOCustomActor::CreateBodyRenderer() {
  // A model that brings its own head keeps it, materials included; only a missing one is built
  // from the assets.
  if (!m_kHeadRenderer) {
    m_kHeadRenderer = CreateSkinnedRenderer("Head");
    m_kHeadRenderer->setSharedMesh(AvatarAssets::FindMesh("Head"));
    m_kHeadRenderer->setSharedMaterials(
        {AvatarAssets::FindMaterial("Face"), AvatarAssets::FindMaterial("Face_Element")});
  }
  const auto create = [this](engine::Ref<engine::SkinnedMeshRenderer>& kRenderer, const char* strName,
                             const char* strMaterial) {
    if (kRenderer) return;
    kRenderer = CreateSkinnedRenderer(strName);
    kRenderer->setSharedMaterial(AvatarAssets::FindMaterial(strMaterial));
  };
  create(m_kUpperBodyRenderer, "Body_Upper", AvatarAssets::kPlainUpperBody);
  create(m_kLowerBodyRenderer, "Body_Lower", AvatarAssets::kPlainLowerBody);
}

// Tattoos and inner wear are painted on the body; every other part has a renderer named after it.
void MMOCustomActor::SetupClothRenderer() {
  m_dicClothRenderer.clear();
  // Starts at 1, since value 0 names no part to wear. A part for which no renderer is found gets
  // no entry in the map.
  for (int i = 1; i < static_cast<int>(eMMOClothPart::Count); ++i) {
    const auto part = static_cast<eMMOClothPart>(i);
    engine::Renderer* renderer = nullptr;
    if (MMOCustomUtility::GetTattooIndex(part) >= 0) {
      renderer = m_kHeadRenderer.get();
    } else if (part == eMMOClothPart::InnerUpper) {
      renderer = m_kUpperBodyRenderer.get();
    } else if (part == eMMOClothPart::InnerLower) {
      renderer = m_kLowerBodyRenderer.get();
    } else {
      renderer = m_kModel->find<engine::SkinnedMeshRenderer>(enumNames(part)[static_cast<std::size_t>(i)]);
    }
    if (renderer != nullptr) m_dicClothRenderer[part] = renderer;
  }
}

engine::Renderer* MMOCustomActor::GetClothRenderer(eMMOClothPart ePart) const {
  return engine::findKey(m_dicClothRenderer, ePart);
}

void MMOCustomActor::onDestroy() { DestroyCombinedAssets(); }

// --- the record ---

void MMOCustomActor::Initialize(const MMOUserCustomData& kCustomData, bool bCombine, bool bEnableBlink) {
  // Both switches are set before the record goes on, because SetCustomData reads m_bCombine at its
  // end.
  m_bCombine = bCombine;
  m_bBlinkEnabled = bEnableBlink;
  SetCustomData(kCustomData);
}

void MMOCustomActor::InitializeLater(const MMOUserCustomData& kCustomData, bool bCombine, bool bEnableBlink) {
  m_bCombine = bCombine;
  m_bBlinkEnabled = bEnableBlink;
  // Stored right away, so that GetCustomData already answers with the new record while the avatar
  // waits.
  m_kUserCustomData = kCustomData;
  MMODressQueue* queue = MMODressQueue::Instance();
  if (queue == nullptr) return;
  m_bWaiting = true;
  if (m_kHeadRenderer) m_kHeadRenderer->setEnabled(false);
  queue->Add(*this);
}

void MMOCustomActor::FinishInitialize() {
  // Does nothing once the avatar is dressed, so it may be called again and again. Initialize is
  // virtual, so a derived avatar takes its own way here too.
  if (m_bWaiting) Initialize(m_kUserCustomData, m_bCombine, m_bBlinkEnabled);
}

bool MMOCustomActor::IsDressable() {
  // The order matters: finishing may combine the avatar, and a combined one has to be refused.
  FinishInitialize();
  return !IsCombined() && m_kModel;
}

bool MMOCustomActor::SetCustomData(MMOUserCustomData kCustomData) {
  // Cleared before any dressing, or an IsDressable asked on the way would start Initialize again
  // from within. The record comes by value, since FinishInitialize passes the very member that is
  // overwritten below.
  m_bWaiting = false;
  if (!m_kModel) return false;
  if (IsCombined()) Uncombine();
  m_kUserCustomData = kCustomData;
  m_bDressed = true;
  UpdateBodyBone(false);
  UpdateBodyBone(true);
  DressRecord();
  if (m_bCombine) Combine();
  return true;
}

// Puts on everything that the record names, on separate parts.
void MMOCustomActor::DressRecord() {
  // A copy, so that the loop does not depend on what SetSkinColor notes in the record.
  const auto colors = m_kUserCustomData.skinColors;
  for (std::size_t i = 0; i < colors.size(); ++i) SetSkinColor(static_cast<std::int32_t>(i), colors[i]);
  // Read one by one: a top takes off an overall, which comes later.
  for (int i = 1; i <= kClothSlotCount; ++i) {
    const auto part = static_cast<eMMOClothPart>(i);
    const MMOUserClothData& cloth = m_kUserCustomData.Cloth(part);
    // An empty slot is taken off explicitly, or clothes of the previous record would stay on. The
    // last argument puts off UpdateMisc, which then runs once at the end instead of after each
    // piece.
    if (cloth.fashionID > 0) {
      EquipFashion(cloth.fashionID, cloth.useOriginalColor, false);
    } else {
      UnequipFashion(part, false);
    }
  }
  // Index 0 is passed over here as well, but the bound is exclusive, unlike that of the cloth
  // slots.
  for (int i = 1; i < kHeldItemCount; ++i) {
    const auto bone = static_cast<eMMOAttachableBone>(i);
    const std::int32_t item = GetEquipItemID(bone);
    if (item > 0) {
      EquipItem(bone, item, false, false);
    } else {
      UnequipItem(bone, false, false);
    }
  }
  UpdateMisc();
}

}  // namespace client
