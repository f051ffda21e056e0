/*
 * Records the bones under a root with the local pose they have at that moment, then turns slider
 * values into scale, position and rotation of those bones and their mirror bones. Setup has to
 * come first, since the rest works on the list and name index that it fills. ApplySliders sums
 * what the sliders do per bone and kind, and Apply writes the sums. Position shifts of bones that
 * are not control bones are only stored there; AddCustomPositions puts them on the current pose
 * later.
 */
#include "avatar/actor_skeleton.h"

#include <algorithm>

#include "engine/scene/scene_object.h"
#include "records/mmo_custom_utility.h"

namespace client {

using engine::Mat4;
using engine::SceneObject;
using engine::Vec3;
using eTransform = MMOBoneCustomData::eTransform;

void ActorSkeleton::Setup(SceneObject& kRootBone) {
  m_listBone.clear();
  m_dicIndex.clear();
  AddBones(kRootBone);
  // A mirror bone may stand later in the list than its partner, so the partners are looked up only
  // when all bones are in.
  for (Bone& bone : m_listBone) {
    const std::string other = MMOCustomUtility::GetSymmetricBoneName(bone.kBone->name());
    if (!other.empty()) bone.iSymmetric = IndexOf(other);
  }
}

void ActorSkeleton::AddBones(SceneObject& kBone) {
  // The size is read before the bone is added, so it is the new bone's index. Where a name occurs
  // twice, the first bone keeps it, and the second is in the list but not found by name.
  m_dicIndex.try_emplace(kBone.name(), static_cast<int>(m_listBone.size()));
  Bone& bone = m_listBone.emplace_back();
  bone.kBone = &kBone;
  bone.vPosition = kBone.localPosition();
  bone.qRotation = kBone.localRotation();
  bone.bControl = MMOCustomUtility::IsControlBone(kBone.name());
  for (const auto& child : kBone.children()) {
    // An inactive child is left out with all that hangs below it. The call may grow the list and
    // move its elements, so the reference to this bone must not be used after it.
    if (child->activeSelf()) AddBones(*child);
  }
}

int ActorSkeleton::IndexOf(std::string_view strName) const {
  const auto found = m_dicIndex.find(std::string(strName));
  return found != m_dicIndex.end() ? found->second : -1;
}

SceneObject* ActorSkeleton::FindBone(std::string_view strName) const {
  const int index = IndexOf(strName);
  return index >= 0 ? m_listBone[static_cast<std::size_t>(index)].kBone.get() : nullptr;
}

SceneObject* ActorSkeleton::FindSymmetricBone(std::string_view strName) const {
  return FindBone(MMOCustomUtility::GetSymmetricBoneName(strName));
}

void ActorSkeleton::ResetBoneTransform() {
  for (const Bone& bone : m_listBone) {
    // The scale goes back to 1, whatever it was at Setup. Stored custom positions are kept.
    if (bone.kBone) bone.kBone->setLocalPose(bone.vPosition, bone.qRotation, Vec3(1));
  }
}

float ActorSkeleton::GetSliderOffset(std::uint8_t byValue, const MMOBoneCustomData& kData) {
  const float t = static_cast<float>(byValue) / 255.0f;
  // Each half of the slider has its own range, and both meet near 0 in the middle. With minValue
  // -0.2 and maxValue 0.4, a value of 51 gives t = 0.2 and -0.12, and 204 gives t = 0.8 and 0.24.
  return t < 0.5f ? (1 - 2 * t) * kData.minValue : 2 * (t - 0.5f) * kData.maxValue;
}

// What all sliders together do to a bone in one way.
struct ActorSkeleton::Change {
  std::size_t iBone;
  eTransform eKind;
  Vec3 vSum{0};
};

void ActorSkeleton::ApplySliders(std::span<const std::uint8_t> arrValue, const FindSlider& findSlider) {
  std::vector<Change> changes;
  for (std::size_t slider = 0; slider < arrValue.size(); ++slider) {
    const MMOBodyCustomData* row = findSlider(static_cast<std::int32_t>(slider) + 1);
    if (row == nullptr) continue;
    for (const MMOBoneCustomData& data : row->boneCustomData) {
      const int bone = IndexOf(data.boneName);
      if (bone < 0 || data.transform < eTransform::Scale || data.transform > eTransform::Rotation) continue;
      // There is one entry per bone and kind, so sliders that share a bone add up instead of
      // overwriting each other.
      auto change = std::find_if(changes.begin(), changes.end(), [&](const Change& c) {
        return c.iBone == static_cast<std::size_t>(bone) && c.eKind == data.transform;
      });
      if (change == changes.end()) change = changes.insert(change, {static_cast<std::size_t>(bone), data.transform});
      const float offset = GetSliderOffset(arrValue[slider], data);
      for (int axis = 0; axis < 3; ++axis) {
        // The axis is a set of bits, with x lowest: 5 adds the offset to x and z.
        if ((static_cast<int>(data.axis) >> axis & 1) != 0) change->vSum[axis] += offset;
      }
    }
  }
  // Within a kind, changes run in the order in which sliders first touched them. If two mirror
  // bones both have one, the later overwrites the earlier on both.
  for (const eTransform kind : {eTransform::Scale, eTransform::Position, eTransform::Rotation}) {
    for (const Change& change : changes) {
      if (change.eKind == kind) Apply(change);
    }
  }
}

void ActorSkeleton::Apply(const Change& kChange) {
  Bone& bone = m_listBone[kChange.iBone];
  Bone* other = bone.iSymmetric >= 0 ? &m_listBone[static_cast<std::size_t>(bone.iSymmetric)] : nullptr;
  // A pair is changed together or not at all.
  if (!bone.kBone || (other != nullptr && !other->kBone)) return;
  const Vec3 sum = kChange.vSum;
  switch (kChange.eKind) {
    case eTransform::Scale:
      bone.kBone->setLocalScale(1.0f + sum);
      if (other != nullptr) other->kBone->setLocalScale(1.0f + sum);
      break;
    case eTransform::Position:
      // A control bone is set at once from its recorded position. For the others the shift has to
      // wait, as a clip would overwrite it.
      if (bone.bControl) {
        const Vec3 position = bone.vPosition + sum;
        bone.kBone->setLocalPosition(position);
        if (other != nullptr) other->kBone->setLocalPosition({-position.x, position.y, position.z});
      } else {
        bone.vCustomPosition = sum;
        if (other != nullptr) other->vCustomPosition = {-sum.x, sum.y, sum.z};
      }
      break;
    default:
      bone.kBone->setLocalRotation(bone.qRotation * engine::fromEuler(sum));
      if (other != nullptr) {
        // The mirror bone takes its angles from what was just set, so the bone itself must come
        // first: (10, 20, 30) becomes (10, -20, -30).
        const Vec3 angles = bone.kBone->localEuler();
        other->kBone->setLocalEuler({angles.x, -angles.y, -angles.z});
      }
  }
}

void ActorSkeleton::AddCustomPositions() {
  for (const Bone& bone : m_listBone) {
    if (bone.vCustomPosition != Vec3(0) && bone.kBone) {
      // This adds to the position as it stands, so calling it twice on the same pose moves the
      // bone twice.
      bone.kBone->setLocalPosition(bone.kBone->localPosition() + bone.vCustomPosition);
    }
  }
}

Vec3 ActorSkeleton::GetCustomShift(const SceneObject& kBone, const SceneObject& kAbove) const {
  Vec3 shift(0);
  for (const SceneObject* bone = &kBone; bone != nullptr && bone != &kAbove && bone->parent(); bone = bone->parent()) {
    const int index = IndexOf(bone->name());
    if (index < 0) continue;
    // A stored shift is in the space of the bone's parent. Only the 3x3 part of the parent's
    // matrix is used, because a shift has a direction and length but no place.
    shift += glm::mat3(bone->parent()->matrix()) * m_listBone[static_cast<std::size_t>(index)].vCustomPosition;
  }
  return shift;
}

Mat4 ActorSkeleton::GetRestMatrix(const SceneObject* kBone) const {
  Mat4 matrix(1);
  for (; kBone != nullptr && kBone != GetRoot(); kBone = kBone->parent()) {
    const int index = IndexOf(kBone->name());
    if (index < 0) continue;
    const Bone& bone = m_listBone[static_cast<std::size_t>(index)];
    // Walking upwards, each inverse is appended on the right: for a bone B below P this gives
    // inverse(B) * inverse(P), which takes a point through P's space first. The root's own pose is
    // left out, and null gives the identity.
    matrix = matrix * glm::inverse(engine::composeMatrix(bone.vPosition, bone.qRotation, Vec3(1)));
  }
  return matrix;
}

}  // namespace client
