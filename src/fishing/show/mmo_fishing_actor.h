#pragma once

#include <cstdint>

#include "engine/animation/curve.h"
#include "engine/core/math.h"
#include "foundation/time_helper.h"
#include "village/common/fishing_front.h"

namespace engine {
class Description;
class SceneObject;
}  // namespace engine

namespace client {

class MMOActorPlayer;
class MMODummyFish;
class MMOFishingRod;

// Shows an avatar's fishing, the player's own and that of the others: its movements, the line and the fish at it.
class MMOFishingActor : public FishingActor {
 public:
  static constexpr float WATER_HEIGHT = 0.23f;  // of all fishing waters
  static constexpr float BOBBER_RADIUS = 0.05f;
  static void describe(engine::Description& d);

  void ChangeState(std::int32_t iState, std::int32_t iParam) override;  // the parameter: what is caught

  void onFrame() override;
  void onDestroy() override;

 private:
  MMOActorPlayer* GetPlayer();
  void Rest();
  void Throw(std::int32_t iItemID);
  void Pull();
  void HoldUp(std::int32_t iItemID);
  void RemoveResultFish();
  void RemoveDummyFish();
  engine::Vec3 GetTargetOffset() const;

  float lineLength = 2;  // set by the avatar's template, as the others up to the delay
  engine::Curve pullingCurve;
  float pullingSpeed = 0;
  float pullingLineLengthFactor = 0;
  float pullingAnimatorStrengthFactor = 0;
  float pullingTargetDelay = 0;

  engine::Ref<MMOActorPlayer> m_kPlayer;
  engine::Ref<MMOFishingRod> m_kFishingRod;
  engine::Ref<engine::SceneObject> m_kResultFish;
  engine::Ref<MMODummyFish> m_kDummyFish;
  float m_fLineLength = 0;
  TimeHelper m_kPullingTimer{true};
  eState m_eState = eState::Idle;
};

}  // namespace client
