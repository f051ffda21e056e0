#pragma once

#include <cstdint>

#include "engine/core/callbacks.h"
#include "engine/core/current.h"
#include "engine/scene/component.h"

namespace engine {
class SceneObject;
}

namespace client {

class MMOActorPlayer;

// The part of an avatar that fishes.
class FishingActor : public engine::Component {
 public:
  virtual void ChangeState(std::int32_t iState, std::int32_t iParam) = 0;  // by the action's number less 20
  engine::CallbackList<std::int32_t> onStateChanged;
};

enum class eMMOFishingState : std::int32_t;

// What the village asks of fishing. This one stands where there is none: nobody fishes.
class FishingFront : public engine::Current<FishingFront> {
 public:
  virtual ~FishingFront() = default;

  virtual void SetPlayer(MMOActorPlayer* /*kPlayer*/) {}
  virtual void StartFishing() {}
  virtual bool DriveCamera() { return false; }  // moves the view for this frame; false while it follows the avatar
  virtual void EnableLineSimulation(engine::SceneObject& /*kHeldItem*/, bool /*bEnable*/) {}

  engine::CallbackList<eMMOFishingState> onStateChanged;
  engine::CallbackList<> onCameraEnd;  // the view returns to the avatar
};

}  // namespace client
