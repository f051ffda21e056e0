// How the avatar moves.
#include <cmath>

#include "avatar/mmo_custom_actor.h"
#include "engine/animation/animator.h"
#include "engine/scene/world.h"
#include "records/mmo_resource_table_manager.h"

namespace client {

engine::Animator* MMOCustomActor::GetAnimator() const { return m_kAnimator.get(); }

void MMOCustomActor::PlayAnimation(std::string_view strState, float fFadeLength) {
  const auto contains = [strState](std::string_view part) { return strState.find(part) != std::string_view::npos; };
  // Remembered even without an animator, because RefreshAnimator plays it again by this name.
  m_strCurrentAnimation = strState;
  if (m_kAnimator) m_kAnimator->crossFade(strState, fFadeLength, static_cast<int>(AnimatorLayer::Base));
  // Fishing and attacks move both arms, so the layer for a held thing is off meanwhile.
  EnableAnimatorLayer(AnimatorLayer::RightArm, !contains("Fishing") && !contains("Attack"), false);
}

bool MMOCustomActor::IsAnimationPlaying(std::string_view strClip) const {
  if (!m_kAnimator) return false;
  for (const engine::Animator::ClipShare& share : m_kAnimator->currentClips()) {
    // Compares names of clips, not of states as PlayAnimation takes them. A clip that is listed
    // with no weight does not count as playing.
    if (share.weight > 0 && share.clip->name == strClip) return true;
  }
  return false;
}

void MMOCustomActor::SetAnimatorParameter(const std::string& strName, float fValue) {
  // Kept beside the animator, so that RebindAnimator can set the values again afterwards.
  m_dicAnimatorParameters[strName] = fValue;
  if (m_kAnimator) m_kAnimator->setFloat(strName, fValue);
}

void MMOCustomActor::SetAnimatorSpeed(float fSpeed) {
  if (m_kAnimator) m_kAnimator->speed = fSpeed;
}

void MMOCustomActor::SetAnimatorController(std::shared_ptr<const engine::AnimatorController> kController) {
  if (m_kAnimator) m_kAnimator->setController(std::move(kController));
}

void MMOCustomActor::RebindAnimator() {
  if (!m_kAnimator) return;
  m_kAnimator->rebind();
  for (const auto& [name, value] : m_dicAnimatorParameters) m_kAnimator->setFloat(name, value);
}

void MMOCustomActor::RefreshAnimator() {
  // Parameters return first, then the state, and last the arm layers, whose states and weights are
  // worked out afresh from the record.
  RebindAnimator();
  if (m_kAnimator) m_kAnimator->play(m_strCurrentAnimation);
  UpdateAnimatorLayerWeight();
}

// --- layers ---

void MMOCustomActor::EnableAnimatorLayer(AnimatorLayer eLayer, bool bEnable, bool bImmediate) {
  // The switch is apart from the wanted weight: a layer of weight 0.8 goes to 0 when disabled and
  // back to 0.8 when enabled, without anyone setting it again.
  m_arrAnimatorLayerEnabled[static_cast<std::size_t>(eLayer)] = bEnable;
  ApplyAnimatorLayerWeights(bImmediate);
}

void MMOCustomActor::SetAnimatorLayerWeight(AnimatorLayer eLayer, float fWeight) {
  m_arrAnimatorLayerWeight[static_cast<std::size_t>(eLayer)] = fWeight;
  // Applies at once and for all layers, so fades still running on other layers are cut short at
  // their targets.
  ApplyAnimatorLayerWeights(true);
}

void MMOCustomActor::ApplyAnimatorLayerWeights(bool bImmediate) {
  // A fade left running would go on writing its old target against the new weight. All are
  // stopped, as the loop below handles each layer anew.
  for (engine::RoutineHandle& fading : m_listFading) fading.stop();
  m_listFading.clear();
  if (!m_kAnimator) return;
  for (std::size_t i = 0; i < kLayerCount; ++i) {
    const int layer = static_cast<int>(i);
    const float weight = m_arrAnimatorLayerEnabled[i] ? m_arrAnimatorLayerWeight[i] : 0;
    if (bImmediate) {
      m_kAnimator->setLayerWeight(layer, weight);
    } else if (object().active() && weight != m_kAnimator->layerWeight(layer)) {
      m_listFading.push_back(run(FadeAnimatorLayer(layer, weight)));
    }
  }
}

engine::Routine MMOCustomActor::FadeAnimatorLayer(int iLayer, float fTarget) {
  // Without an animator the weight starts at its target and the loop is never entered.
  float weight = m_kAnimator ? m_kAnimator->layerWeight(iLayer) : fTarget;
  while (weight != fTarget && m_kAnimator) {
    // The speed is per second: from 0 to 1 takes 0.2 seconds, or steps of 0.1 at frames of 0.02.
    // moveTowards stops on the target itself, which lets the loop end by exact comparison. The
    // animator is looked at again each frame, as it may be gone by then.
    weight = engine::moveTowards(weight, fTarget, ANIMATOR_LAYER_WEIGHT_UPDATE_SPEED * world().clock().deltaTime());
    m_kAnimator->setLayerWeight(iLayer, weight);
    co_await engine::nextFrame();
  }
}

// What the hands hold decides how the arms are held.
void MMOCustomActor::UpdateAnimatorLayerWeight() {
  // While this is set, the weights for a held thing and a pet are 0 whatever the record says, and
  // no arm state is played.
  if (m_bVisibleHiddenMesh) {
    SetAnimatorLayerWeight(AnimatorLayer::RightArm, 0);
    return SetAnimatorLayerWeight(AnimatorLayer::Pet, 0);
  }
  float weight = 0;
  bool bothArms = false;
  eMMORightArmAnimation animation = eMMORightArmAnimation::Snack;
  // A weapon goes before anything in the right hand, whose data is then not even looked up. It
  // keeps the Snack state and one arm; if its cloth is unknown, the weight is 0.
  if (const std::int32_t weapon = m_kUserCustomData.Cloth(eMMOClothPart::Weapon).clothID; weapon > 0) {
    const MMOClothData* cloth = MMOResourceTableManager::Instance().FindClothData(weapon);
    weight = cloth != nullptr ? cloth->weight : 0;
  } else if (const MMOItemData* item = FindHeldItem(eMMOAttachableBone::RightHand)) {
    weight = item->weight;
    animation = item->rightArmAnimation;
    bothArms = item->useBothArms;
  }
  const std::string state = bothArms ? "Arm_" : "RightArm_";
  // The state name is put together from both choices, such as "RightArm_Snack" or "Arm_Snack", so
  // the controller needs states of these names. The enum value serves as index into its names.
  if (m_kAnimator) m_kAnimator->play(state + enumNames(animation)[static_cast<std::size_t>(animation)]);
  // Only one of the two arm layers gets the weight: an item of 0.8 for both arms sets BothArms to
  // 0.8 and RightArm to 0. A layer that is disabled still stays at 0.
  SetAnimatorLayerWeight(AnimatorLayer::BothArms, bothArms ? weight : 0);
  SetAnimatorLayerWeight(AnimatorLayer::RightArm, bothArms ? 0 : weight);
  SetAnimatorLayerWeight(AnimatorLayer::Pet, m_kUserCustomData.Cloth(eMMOClothPart::Pet).clothID > 0 ? 1 : 0);
}

}  // namespace client
