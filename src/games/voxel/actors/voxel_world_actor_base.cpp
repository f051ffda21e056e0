/*
 * Dresses an actor and plays its actions. A look is stored first and applied to the custom actor,
 * which also restarts the layers, the selection and the state. Actions fade a layer in through
 * m_kLayers and start a state on the same layer of the animator. Much of it copes with a missing
 * custom actor by doing nothing or taking plain values. Block sounds and effects come from the
 * block data.
 */
#include "games/voxel/actors/voxel_world_actor_base.h"

#include <algorithm>
#include <cmath>

#include "avatar/mmo_custom_actor.h"
#include "engine/animation/animator.h"
#include "engine/core/text.h"
#include "engine/graphics/material.h"
#include "engine/physics/collider.h"
#include "engine/physics/rigid_body.h"
#include "engine/render/skinned_mesh_renderer.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "foundation/bundle_asset.h"
#include "foundation/effects/game_fx_player.h"
#include "games/voxel/actors/voxel_game.h"
#include "games/voxel/actors/voxel_world_game_const.h"
#include "games/voxel/blocks/voxel_world_data_manager.h"
#include "records/mmo_custom_utility.h"

// How an actor looks, and what it does with its hands. Its ways stand in voxel_world_actor_state.cpp.
namespace client {
namespace {

constexpr float kFarthestSound = 10;
constexpr float kOutlineWidth = 0.03f;
constexpr float kPlainEyeHeight = 0.7f;

}  // namespace

void VoxelWorldActorBase::describe(engine::Description& d) {
  using C = VoxelWorldActorBase;
  d.field("m_kCustomActor", &C::m_kCustomActor).field("m_kDefault", &C::m_kDefault);
}

void VoxelWorldActorBase::Stats::describe(engine::Description& d) {
  d.field("fSpeed", &Stats::fSpeed).field("fJump", &Stats::fJump).field("fDamage", &Stats::fDamage);
  d.field("fRange", &Stats::fRange).field("fAttackRange", &Stats::fAttackRange);
}

void VoxelWorldActorBase::onCreate() {
  m_kRigidbody = object().get<engine::RigidBody>();
  m_kCollider = object().get<engine::Collider>();
  m_kSounds.Create(object(), kChannelCount, kFarthestSound);
}

// The effects hang on this actor, so they are let go when it is switched off.
void VoxelWorldActorBase::onDisable() { m_kMoveEffects.Release(); }

engine::Animator* VoxelWorldActorBase::GetAnimator() const {
  return m_kCustomActor ? m_kCustomActor->GetAnimator() : nullptr;
}

message::Pose VoxelWorldActorBase::GetPose() const { return {object().position(), object().rotation()}; }
void VoxelWorldActorBase::SetPose(const message::Pose& kPose) { object().setPose(kPose.position, kPose.rotation); }

// --- looks ---

void VoxelWorldActorBase::SetCustomData(const MMOUserCustomData& kData, bool bVillageLook) {
  (bVillageLook ? m_kMMOCustomData : m_kPlayCustomData) = kData;
  ApplyCustomData(bVillageLook);
}

void VoxelWorldActorBase::ApplyCustomData(bool bVillageLook) {
  const std::optional<MMOUserCustomData>& look = bVillageLook ? m_kMMOCustomData : m_kPlayCustomData;
  // A look that was never given leaves the actor as it is.
  if (look && m_kCustomActor) {
    m_kCustomActor->Initialize(*look, true, true);
    m_kLayers = {};  // its movements begin anew
    // Cleared so that the next SetSelection(true) isn't taken for a repeat and reaches the new
    // body.
    m_bSelect = false;
    if (object().active()) ChangeState(State::Idle, true);
  }
  // Made once. While the hand or the template is lacking, each later look tries again.
  if (!m_objShovel) CreateShovel();
}

const MMOUserCustomData& VoxelWorldActorBase::GetVillageLook() const {
  static const MMOUserCustomData kNone;
  return m_kMMOCustomData ? *m_kMMOCustomData : kNone;
}

void VoxelWorldActorBase::CreateShovel() {
  const engine::SceneObject* resource = LoadTemplate("voxelworld/resources", "Prefab_Shovel");
  engine::SceneObject* hand =
      m_kCustomActor
          ? m_kCustomActor->GetSkeleton().FindBone(MMOCustomUtility::GetBoneName(eMMOAttachableBone::LeftHand))
          : nullptr;
  if (!resource || !hand) return;
  m_objShovel = world().clone(*resource, hand);
  // Hidden until something shows it.
  m_objShovel->setActive(false);
}

void VoxelWorldActorBase::SetSelection(bool bSelect) {
  engine::Renderer* body = m_kCustomActor ? m_kCustomActor->GetCombineRenderer() : nullptr;
  const std::shared_ptr<engine::Material> outline = VoxelGame::current().GetSelectPlayerMaterial();
  // Without a body or an outline m_bSelect stays as it was, so the same call can succeed later.
  if (m_bSelect == bSelect || !body || !outline) return;
  m_bSelect = bSelect;
  // Told by its shader, because the body holds a copy and not the shared outline itself. This way
  // a second selection finds the first one's material and adds no other.
  const auto isOutline = [&outline](const auto& kMaterial) {
    return kMaterial && kMaterial->shader() == outline->shader();
  };
  const std::vector<std::shared_ptr<engine::Material>> materials = body->materials();
  auto own = std::ranges::find_if(materials, isOutline);
  // A copy, so that the width set below changes this actor alone.
  std::shared_ptr<engine::Material> mine = own != materials.end() ? *own : std::make_shared<engine::Material>(*outline);
  if (own == materials.end()) body->addMaterial(mine);
  // Deselecting only sets the width to 0; the material stays on the body for next time.
  mine->setFloat("_LineWidth", bSelect ? kOutlineWidth : 0);
}

void VoxelWorldActorBase::CameraOnEye(bool bOn) {
  if (!m_kCustomActor) return;
  m_kCustomActor->object().setLayerBelow(bOn ? VoxelWorldGameConst::ms_iPlayerBodyLayerOnEye
                                             : VoxelWorldGameConst::ms_iPlayerBodyLayer);
}

void VoxelWorldActorBase::ShowAside(engine::Vec3 vAside) {
  m_vecShownAside = vAside;
  // The offset is given in world directions, but a local position turns with the actor, so the
  // rotation is taken out. For an actor turned half round about y, (1, 0, 0) is set as (-1, 0, 0)
  // and shows at (1, 0, 0). After the actor turns, this has to be called again to keep the
  // direction.
  if (m_kCustomActor) m_kCustomActor->object().setLocalPosition(glm::inverse(object().rotation()) * vAside);
}

engine::Vec3 VoxelWorldActorBase::GetShownPosition() const { return object().position() + m_vecShownAside; }

// Not where the head is right now: who lies on the ground gets up again.
engine::Vec3 VoxelWorldActorBase::GetEyePosition() const {
  if (!m_kCustomActor) return {0, kPlainEyeHeight, 0};
  const ActorSkeleton& skeleton = m_kCustomActor->GetSkeleton();
  if (const engine::SceneObject* head = skeleton.FindBone("head.x")) {
    // Only the height is taken, so the eye is straight above the actor's origin, however far
    // forward the head sits.
    return {0, glm::inverse(skeleton.GetRestMatrix(head))[3].y, 0};
  }
  // A combined height of 1.2 puts the eye at 0.84; before the body is combined it is 0.7.
  const float height = m_kCustomActor->IsCombined() ? m_kCustomActor->GetCombinedHeight() : 1;
  return {0, kPlainEyeHeight * height, 0};
}

// --- strength ---

void VoxelWorldActorBase::SetParamStats(const Stats& kParam) {
  m_kParam = kParam;
  // The animator gets the whole speed, not just what was added: 4 by default and 1 more make 5.
  if (m_kCustomActor) m_kCustomActor->SetAnimatorParameter("MoveSpeed", m_kDefault.fSpeed + kParam.fSpeed);
}

bool VoxelWorldActorBase::IsInAttackRange(const VoxelWorldActorBase& kTarget) const {
  const engine::Vec3 way = kTarget.object().position() - object().position();
  constexpr float kOneBlock = 1.05f;  // with some room for inexact heights
  // Distance is measured flat and height apart from it. With a range of 2, a target one block up
  // and one along each side is about 1.41 away and in reach; two blocks up it isn't, however near.
  return std::hypot(way.x, way.z) <= GetTotalAttackRange() && std::abs(way.y) <= kOneBlock;
}

// --- actions ---

void VoxelWorldActorBase::PlayAction(eAnimatorLayer eLayer, std::string_view strState, float fFade) {
  // This only sets the target. The state starts playing at once, but shows more and more as the
  // layer's weight rises.
  m_kLayers.Fade(eLayer, 1, fFade);
  if (engine::Animator* animator = GetAnimator()) animator->play(strState, static_cast<int>(eLayer));
}

void VoxelWorldActorBase::DoPick() { PlayAction(eAnimatorLayer::Pick, "Pick", kActionFade); }
void VoxelWorldActorBase::DoShoveling() { PlayAction(eAnimatorLayer::Shoveling, "Shoveling", kActionFade); }
void VoxelWorldActorBase::DoAttack() { PlayAction(eAnimatorLayer::Attack, "Attack", kActionFade); }

void VoxelWorldActorBase::DoDamage(int) {
  constexpr float kFade = 7;
  Play3DAudio("VoxelWorld_Damage", kBody);
  PlayAction(eAnimatorLayer::Damage, "Damage", kFade);
}

void VoxelWorldActorBase::DoDie() {
  DoMoveStop();
  // Fades out a hit still playing, so that it doesn't lie over the dying movement.
  m_kLayers.Fade(eAnimatorLayer::Damage, 0);
  ChangeState(State::Die);
}

void VoxelWorldActorBase::OnFinishDie() { VoxelGame::current().OnFinishActorDie(m_lIDX); }

void VoxelWorldActorBase::PlayHitEffect(IVec3 vCell, engine::Vec3 vNormal) {
  const BlockInfo* block = VoxelWorldDataManager::GetBlock(VoxelGame::current().GetBlockType(engine::Vec3(vCell)));
  // Comes before the block's data is used; a blow into the air has neither effect nor sound.
  if (!IsSolid(block)) return;
  if (!block->m_strFXHit.empty()) {
    // Half a block along the normal from the cell's position: cell (3, 0, 2) hit from above gives
    // (3, 0.5, 2). The effect is turned to face away from the surface.
    GameFXPlayer::Instance().PlayFX(block->m_strFXHit, engine::Vec3(vCell) + vNormal * 0.5f,
                                    engine::lookRotation(vNormal));
  }
  if (!block->m_strSFXHit.empty()) Play3DAudio(block->m_strSFXHit, kSurroundings);
}

void VoxelWorldActorBase::PlayStep(std::string_view strStep, int iChannel) {
  const BlockInfo* ground = VoxelWorldDataManager::GetBlock(m_eCurrFootBlockType);
  if (!ground || ground->m_strSFXFootStepFormat.empty()) return;
  // The step is filled into the ground's format: "Grass_{0}" with "1" gives "Grass_1".
  Play3DAudio(engine::fill(ground->m_strSFXFootStepFormat, {strStep}), iChannel);
}

void VoxelWorldActorBase::PlayFootStep(int iChannel) {
  // The channel's number also picks the step's sound, so steps on different channels sound
  // different and don't share one.
  PlayStep(std::to_string(iChannel), iChannel);
  // What the body brushes through is heard on its own channel, beside the step.
  m_kMoveEffects.PlaySounds(m_kSounds, kSurroundings);
}

}  // namespace client
