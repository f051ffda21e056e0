#pragma once

#include "engine/core/math.h"
#include "engine/scene/component.h"

namespace engine {
class Description;
class SceneObject;
}  // namespace engine

namespace client {

class MMOFishingLine;

// The rod in an avatar's hand, with its line and bobber.
class MMOFishingRod : public engine::Component {
 public:
  static constexpr int kLateOrder = 55;  // when its line has moved
  static void describe(engine::Description& d);

  void EnableSimulation(bool bEnable);  // false: the bobber has come down on the water
  void SetLoose(bool bLoose);
  void SetTargetPosition(const engine::Vec3& vPos);
  engine::SceneObject* GetBobber() const { return m_kBobber.get(); }

  void onCreate() override;
  void onLate() override;

 private:
  engine::Ref<engine::SceneObject> fishingLineTemplate;  // set by the model
  engine::Ref<engine::SceneObject> m_kBobber;
  engine::Ref<engine::SceneObject> m_kFishingLinePos;
  engine::Ref<MMOFishingLine> m_kFishingLine;
  bool m_bEnableSimulation = true;
  bool m_bLoose = false;
};

}  // namespace client
