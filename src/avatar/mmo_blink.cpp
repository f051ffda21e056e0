/*
 * Blinks by lowering and flattening eye bones away from a remembered open pose. Init finds the
 * bones and notes that pose; Update then waits out a random pause, follows the curve for the
 * length of a blink, restores the pose and draws the next pause. Every frame is reckoned from the
 * remembered pose and not from the last one, so SavePose must not be called in the middle of a
 * blink. Bones refer to their settings by index, so Update needs the same data as Init.
 */
#include "avatar/mmo_blink.h"

#include <algorithm>

#include "avatar/actor_skeleton.h"
#include "engine/core/random.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"

namespace client {
namespace {

// An eye that is all but closed would still be seen as a line across its lashes.
constexpr float kShut = 0.2f;

}  // namespace

void MMOBlinkData::BlinkBoneData::describe(engine::Description& d) {
  d.field("boneName", &BlinkBoneData::boneName).field("positionValue", &BlinkBoneData::positionValue);
  d.field("scaleValue", &BlinkBoneData::scaleValue).field("isPositionRelative", &BlinkBoneData::isPositionRelative);
}

void MMOBlinkData::describe(engine::Description& d) {
  d.field("blinkBoneData", &MMOBlinkData::blinkBoneData).field("blinkCycles", &MMOBlinkData::blinkCycles);
  d.field("blinkDuration", &MMOBlinkData::blinkDuration).field("blinkCurve", &MMOBlinkData::blinkCurve);
}

void ActorBlink::Init(const MMOBlinkData& kData, const ActorSkeleton& kSkeleton) {
  m_listBone.clear();
  for (std::size_t i = 0; i < kData.blinkBoneData.size(); ++i) {
    const std::string& name = kData.blinkBoneData[i].boneName;
    // One entry serves both eyes; a side whose bone is not found is left out.
    for (engine::SceneObject* bone : {kSkeleton.FindBone(name), kSkeleton.FindSymmetricBone(name)}) {
      if (bone != nullptr) m_listBone.push_back({bone, i, bone->localPosition(), bone->localScale()});
    }
  }
  m_kBlinkTimer.Reset();
  m_fBlinkCycle = GetRandomBlinkCycle(kData);
}

float ActorBlink::GetRandomBlinkCycle(const MMOBlinkData& kData) {
  const int count = static_cast<int>(kData.blinkCycles.size());
  // With no pauses listed the result is 0, and the next Update begins a blink at once.
  return count > 0 ? kData.blinkCycles[static_cast<std::size_t>(engine::Random::shared().range(0, count))] : 0;
}

void ActorBlink::Update(const MMOBlinkData& kData) {
  if (m_listBone.empty()) return;
  const float elapsed = m_kBlinkTimer.GetElapsedTime();
  if (!m_bIsBlinking) {
    if (elapsed < m_fBlinkCycle) return;
    m_bIsBlinking = true;
    // One timer measures both the pause and the blink, so it starts anew at each change. This
    // frame leaves the bones alone.
    m_kBlinkTimer.Reset();
    return;
  }
  // A duration of 0 never passes this test, which also keeps the division from dividing by zero.
  if (elapsed < kData.blinkDuration)
    return Close(kData, engine::clamp01(kData.blinkCurve.evaluate(elapsed / kData.blinkDuration)));
  // The last frame drawn can lie anywhere on the curve, so the eyes are opened exactly here.
  ResetPose();
  m_bIsBlinking = false;
  m_fBlinkCycle = GetRandomBlinkCycle(kData);
  m_kBlinkTimer.Reset();
}

void ActorBlink::Close(const MMOBlinkData& kData, float fShare) const {
  for (const BlinkBoneTransform& bone : m_listBone) {
    if (!bone.kBone) continue;
    const MMOBlinkData::BlinkBoneData& data = kData.blinkBoneData[bone.iData];
    engine::Vec3 position = bone.position, scale = bone.scale;
    const float closed = data.isPositionRelative ? position.y + data.positionValue : data.positionValue;
    if (data.positionValue != 0) position.y = engine::lerp(position.y, closed, fShare);
    // The smaller value wins, so that closing never stretches an eye: one already at 0.5 stays
    // there when scaleValue is 0.8.
    if (data.scaleValue != 0) scale.y = engine::lerp(scale.y, std::min(scale.y, data.scaleValue), fShare);
    const float open = bone.scale.y != 0 ? scale.y / bone.scale.y : 1;
    scale.z *= open;  // or its edges would sink into the round face
    // A bone of height 1 pressed to 0.15 is 0.15 open, below kShut, and vanishes altogether; at
    // 0.25 it is still drawn flat.
    if (open < kShut) scale = engine::Vec3(0);
    bone.kBone->setLocalPosition(position);
    bone.kBone->setLocalScale(scale);
  }
}

void ActorBlink::SavePose() {
  for (BlinkBoneTransform& bone : m_listBone) {
    if (!bone.kBone) continue;
    bone.position = bone.kBone->localPosition();
    bone.scale = bone.kBone->localScale();
  }
}

void ActorBlink::ResetPose() const {
  for (const BlinkBoneTransform& bone : m_listBone) {
    if (!bone.kBone) continue;
    bone.kBone->setLocalPosition(bone.position);
    bone.kBone->setLocalScale(bone.scale);
  }
}

}  // namespace client
