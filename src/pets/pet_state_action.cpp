/*
 * One act of a pet together with its owner, such as eating or being stroked. The constructor
 * chooses the animation and plays the sound, and Start works out how far from the owner the pet
 * has to stand. Update then walks it there, turns it, begins the animation and lasts until another
 * animation state takes over. End removes the bowl if there was one.
 */
#include <algorithm>
#include <array>
#include <cmath>

#include "avatar/mmo_custom_actor.h"
#include "engine/render/skinned_mesh_renderer.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"
#include "foundation/bundle_asset.h"
#include "pets/mmo_actor_pet_states.h"
#include "tables/data_rows.h"

namespace client {
namespace {

// Through three values, for 0, a half and 1.
float Through(float fFirst, float fMiddle, float fLast, float fShare) {
  // Two straight pieces that meet in the middle value: through 0.17, 0.23 and 0.34, a share of
  // 0.25 gives 0.20 and one of 0.75 gives 0.285.
  return fShare < 0.5f ? engine::lerp(fFirst, fMiddle, fShare * 2) : engine::lerp(fMiddle, fLast, fShare * 2 - 1);
}

// How high a pet's back is for somebody of that height, as one of the four ways to stroke: 1 to 4.
int GetStature(float fOwnerHeight, int iPetStature) {
  // A small owner finds the pet higher and a tall one lower. At a height of 1.4 the factor is 0.7,
  // so a pet's stature of 3 becomes 2.1 and then 2; at 0.75 it is 1.8, so 2 becomes 3.6 and then
  // 4.
  const float factor = fOwnerHeight < 1 ? engine::lerp(1.8f, 1, engine::inverseLerp(0.75f, 1, fOwnerHeight))
                                        : engine::lerp(1, 0.7f, engine::inverseLerp(1, 1.4f, fOwnerHeight));
  return std::clamp(engine::roundToInt(factor * static_cast<float>(iPetStature)), 1, 4);
}

}  // namespace

MMOActorPetState_Action::MMOActorPetState_Action(MMOActorPet& kActor, eMMOActorPetAction eAction)
    : MMOActorPetState(kActor), m_kOwner(kActor.GetOwner()) {
  // Indexed by the value of the action, so the order must follow that enumeration.
  constexpr std::array kStates{MMO_ACTOR_ANISTATE_NONE, MMO_ACTOR_ANISTATE_EAT, MMO_ACTOR_ANISTATE_STROKE,
                               MMO_ACTOR_ANISTATE_ACTION_START, MMO_ACTOR_ANISTATE_ACTION_LIE};
  const auto index = static_cast<std::size_t>(eAction);
  // No animation is chosen for zero or a value past the table, and CanStart refuses while the
  // animation is none.
  if (index == 0 || index >= kStates.size()) return;
  m_eAnimationState = kStates[index];
  if (eAction == eMMOActorPetAction::Eat) {
    kActor.Play3DAudio("eat", 0, false);
  } else {
    kActor.PlayPetSound(static_cast<int>(eAction) - static_cast<int>(eMMOActorPetAction::Stroke));
  }
}

bool MMOActorPetState_Action::CanStart() {
  return MMOActorPetState::CanStart() && m_kOwner && m_eAnimationState != MMO_ACTOR_ANISTATE_NONE;
}

void MMOActorPetState_Action::Start() {
  // A model may lack this bone, and then CreateBowl makes no bowl.
  if (const engine::SceneObject* model = m_kActor->GetModel()) m_kPropBone = model->find("eat");
  // Has to come before the stroke animation begins, since for stroking it also sets the owner's
  // Stature parameter.
  m_fTargetDistance = GetTargetDistance();
}

void MMOActorPetState_Action::End() {
  if (m_kPropInstance) m_kPropInstance->destroy();
}

// --- where it stands ---

float MMOActorPetState_Action::GetTargetDistance() const {
  const engine::SceneObject* const model = m_kActor->GetModel();
  const auto* const skin = model != nullptr ? model->getBelow<engine::SkinnedMeshRenderer>() : nullptr;
  const bool bShaped = skin != nullptr && skin->sharedMesh() != nullptr;
  // How far the mesh reaches forward from its origin, at the model's scale, or 0 without a mesh.
  const float nose = bShaped ? skin->sharedMesh()->bounds().max.z * model->localScale().z : 0;
  return m_eAnimationState == MMO_ACTOR_ANISTATE_STROKE ? GetStrokeDistance(nose) : nose + 0.2f;
}

float MMOActorPetState_Action::GetStrokeDistance(float fNose) const {
  constexpr std::array kReach{0.25f, 0.2f, 0.25f, 0.03f};  // by stature
  constexpr std::size_t kArms = 9;                         // the body's value for their length
  const MMOCustomActor* const view = m_kOwner->GetViewActor();
  const Data_Actor* const row = m_kActor->GetTableData();
  // Used when the owner's view or the pet's row is absent; the animator's parameter then stays as
  // it was.
  int stature = 3;
  if (view != nullptr && row != nullptr) {
    stature = GetStature(view->GetCombinedHeight(), row->Stature);
    m_kOwner->SetAnimatorParameter("Stature", static_cast<float>(stature));
  }
  const float arm = static_cast<float>(m_kOwner->GetUserCustomData().bodyValues[kArms]) / 255;
  const float length = Through(0.17f, 0.23f, 0.34f, arm) + Through(0.05f, 0.07f, 0.15f, arm);
  const engine::SceneObject* const root = m_kOwner->GetViewTransform().find("root");
  const float scale = root != nullptr ? root->localScale().y : 1;
  // For a nose of 0.5, a scale of 1, an arm share of a half and stature 3, the length is 0.30 and
  // the distance 0.475 + 0.225 + 0.25 - 0.15 = 0.80.
  return fNose * 0.95f + scale * (length * 0.75f + kReach[static_cast<std::size_t>(stature - 1)]) - 0.15f;
}

// --- step by step ---

bool MMOActorPetState_Action::Update(float) {
  if (!m_kActor || !m_kOwner) return false;
  // A step that returns true is repeated at the next update; one that breaks hands over to the
  // next step.
  switch (m_iStep) {
    case 0:
      GoToOwner();
      break;
    case 1:
      if (m_kActor->IsPathAlive()) return true;
      // Opposite to where the owner is turning, so they face each other. The owner's target
      // rotation is used because its turn may not be finished.
      m_kActor->SetPlayerRotate(engine::flat(-(m_kOwner->GetTargetRot() * engine::kForward)), false);
      break;
    case 2:
      if (m_kActor->GetRotationProcess()) return true;
      BeginAction();
      break;
    default:
      return m_kActor->GetCurAniState() == m_eAnimationState;
  }
  ++m_iStep;
  return true;
}

void MMOActorPetState_Action::GoToOwner() {
  const engine::Vec3 owner = m_kOwner->object().position();
  const engine::Vec3 way = engine::flat(owner - m_kActor->object().position());
  const float distance = glm::length(way);
  // Also true when the pet is too near, in which case the target lies behind it and it backs away
  // from the owner.
  if (std::abs(distance - m_fTargetDistance) > TOLERANCE) {
    m_kActor->SetAgentTargetPos(owner - engine::normalizedOrZero(way) * m_fTargetDistance, distance > 1);
  }
  m_kOwner->SetPlayerRotate(-way, false);
}

void MMOActorPetState_Action::BeginAction() {
  m_kActor->ChangeAniState(m_eAnimationState, true);
  if (m_eAnimationState == MMO_ACTOR_ANISTATE_STROKE) m_kOwner->ChangeAniState(MMO_ACTOR_ANISTATE_STROKE, true);
  if (m_eAnimationState != MMO_ACTOR_ANISTATE_EAT) return;
  CreateBowl();
  m_kOwner->ChangeAniState(MMO_ACTOR_ANISTATE_FEED, true);
}

// As large as the pet, whatever its bones are scaled by.
void MMOActorPetState_Action::CreateBowl() {
  const engine::SceneObject* const bowl = m_kPropBone ? LoadTemplate("mmo/pet/template", "Prop_Bowl") : nullptr;
  if (bowl == nullptr) return;
  m_kPropInstance = m_kActor->world().clone(*bowl, m_kPropBone.get());
  // Dividing by the bone's world scale cancels it: a model scale of 2 under a bone at 4 gives a
  // local 0.5, which is 2 again in the world.
  m_kPropInstance->setLocalPose(engine::Vec3(0), engine::kNoRotation,
                                m_kActor->GetModel()->localScale() / m_kPropBone->worldScale());
}

}  // namespace client
