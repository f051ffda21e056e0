#pragma once

#include <cstdint>
#include <functional>
#include <span>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/core/ref.h"
#include "records/mmo_resource_rows.h"

namespace engine {
class SceneObject;
}

namespace client {

// An avatar's bones: the pose in which it was made, and what the sliders change about them.
class ActorSkeleton {
 public:
  void Setup(engine::SceneObject& kRootBone);

  engine::SceneObject* GetRoot() const { return m_listBone.empty() ? nullptr : m_listBone[0].kBone.get(); }
  engine::SceneObject* FindBone(std::string_view strName) const;
  engine::SceneObject* FindSymmetricBone(std::string_view strName) const;

  void ResetBoneTransform();

  // Sets the bones of all sliders, whose rows are asked for by their numbers from 1 on.
  using FindSlider = std::function<const MMOBodyCustomData*(std::int32_t iSlider)>;
  void ApplySliders(std::span<const std::uint8_t> arrValue, const FindSlider& findSlider);
  // The animation places most bones anew each frame: what sliders moved is added on top.
  void AddCustomPositions();
  // How far that will move a bone away from another one above it, in the world.
  engine::Vec3 GetCustomShift(const engine::SceneObject& kBone, const engine::SceneObject& kAbove) const;

  // From the root's space to the bone's, as they stood when the avatar was made.
  engine::Mat4 GetRestMatrix(const engine::SceneObject* kBone) const;

  // How far a slider at that position is turned: the least value at 0, the greatest at 255.
  static float GetSliderOffset(std::uint8_t byValue, const MMOBoneCustomData& kData);

 private:
  struct Bone {
    engine::Ref<engine::SceneObject> kBone;
    engine::Vec3 vPosition{0};
    engine::Quat qRotation = engine::kNoRotation;
    int iSymmetric = -1;
    bool bControl = false;  // no clip places it
    engine::Vec3 vCustomPosition{0};
  };
  struct Change;

  void AddBones(engine::SceneObject& kBone);
  int IndexOf(std::string_view strName) const;
  void Apply(const Change& kChange);

  std::vector<Bone> m_listBone;  // parents stand before their children
  std::unordered_map<std::string, int> m_dicIndex;
};

}  // namespace client
