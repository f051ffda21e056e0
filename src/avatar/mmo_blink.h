#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/curve.h"
#include "engine/core/ref.h"
#include "foundation/time_helper.h"

namespace engine {
class SceneObject;
}

namespace client {

class ActorSkeleton;

// How a model blinks. Bones of both sides are named by one of them.
struct MMOBlinkData {
  struct BlinkBoneData {
    static void describe(engine::Description& d);

    std::string boneName;
    float positionValue = 0;  // height when closed; 0 leaves it
    float scaleValue = 0;     // height's scale when closed; 0 leaves it
    bool isPositionRelative = false;
  };
  static void describe(engine::Description& d);

  std::vector<BlinkBoneData> blinkBoneData;
  std::vector<float> blinkCycles;  // pauses between blinks
  float blinkDuration = 0;
  engine::Curve blinkCurve;  // how far closed, over the share of the time
};

// The eyes of one avatar.
class ActorBlink {
 public:
  void Init(const MMOBlinkData& kData, const ActorSkeleton& kSkeleton);
  void Update(const MMOBlinkData& kData);

  // The open eyes' pose: taken when sliders have changed it, put back before they do.
  void SavePose();
  void ResetPose() const;

 private:
  struct BlinkBoneTransform {
    engine::Ref<engine::SceneObject> kBone;
    std::size_t iData;
    engine::Vec3 position{0}, scale{1};
  };
  static float GetRandomBlinkCycle(const MMOBlinkData& kData);
  void Close(const MMOBlinkData& kData, float fShare) const;

  std::vector<BlinkBoneTransform> m_listBone;
  TimeHelper m_kBlinkTimer{true};
  float m_fBlinkCycle = 0;
  bool m_bIsBlinking = false;
};

}  // namespace client
