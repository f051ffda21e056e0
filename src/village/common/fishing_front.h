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
  enum class eState : std::int32_t { Idle, Throw, TakeBait, Pull, Catch, Put, Miss, Cancel };

  virtual void ChangeState(std::int32_t iState, std::int32_t iParam) = 0;  // by the action's number less 20
  engine::CallbackList<std::int32_t> onStateChanged;
};

// How far the player's own fishing has come.
enum class eMMOFishingState : std::int32_t {
  None,
  Enter,  // stands where there are fish
  Start,  // the server is asked what bites
  Throw,
  Wait,
  Hook,
  Play,  // pulls
  SendResult,
  Succeed_Step1,
  Succeed_Step2,
  Succeed_Step3,
  Fail,
  Cancel,
  End
};

// What the village asks of fishing. This base class stands in where there is no fishing.
class FishingFront : public engine::Current<FishingFront> {
 public:
  virtual ~FishingFront() = default;

  virtual void SetPlayer(MMOActorPlayer* /*kPlayer*/) {}
  virtual void StartFishing() {}
  virtual bool IsFishing() { return false; }
  virtual bool CancelFishing() { return false; }  // false where there is nothing to cancel, or no longer
  virtual void EnableLineSimulation(engine::SceneObject& /*kHeldItem*/, bool /*bEnable*/) {}

  // Moves the view for this frame; false while it follows the avatar.
  bool DriveCamera() {
    onDriveCamera.run();
    return !onDriveCamera.empty();
  }

  engine::CallbackList<eMMOFishingState> onStateChanged;
  engine::CallbackList<> onDriveCamera;  // the camera that watches the fishing, as long as it does
  engine::CallbackList<> onCameraEnd;    // the view returns to the avatar
};

}  // namespace client
