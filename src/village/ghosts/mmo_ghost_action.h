#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "engine/core/math.h"
#include "village/ghosts/mmo_ghost_blackboard.h"

namespace engine {
class Description;
}

namespace client {

class MMOGhostActor;

// One step of what a ghost does. Each kind reads only some of the fields.
struct MMOGhostActionData {
  enum class eActionType : std::int32_t {
    WaitForPlayer,
    Warp,
    Move,
    FadeIn,
    FadeOut,
    Follow,
    SetAlpha,
    WaitForSeconds,
    PlayAnimation,
    WaitForFlag,
    SetFlag,
    AddFlag,
    SetParent,
    PlaySFX,
    SetActive
  };
  static void describe(engine::Description& d);

  eActionType type = eActionType::WaitForPlayer;
  float duration = 0;
  engine::Vec3 position{0};
  engine::Vec3 offset{0};
  float speedMultiplier = 0;  // not above 0 counts as 1
  float value = 0;
  std::string name{};
  bool immediate = false;
  std::int32_t flagID = 0;
  std::int32_t flagValue = 0;
  MMOGhostBlackboard::eFlagOperator eFlagOperator = MMOGhostBlackboard::eFlagOperator::Disabled;
  bool rotate = false;
  engine::Ref<engine::SceneObject> target{};

  float Multiplier() const { return speedMultiplier > 0 ? speedMultiplier : 1; }
};

// The running step: started when its turn has come, then asked once a frame.
class MMOGhostAction {
 public:
  MMOGhostAction(MMOGhostActor& kActor, MMOGhostActionData kData) : m_kActor(kActor), m_kData(std::move(kData)) {}
  virtual ~MMOGhostAction() = default;

  virtual void Start() {}
  virtual bool Update() = 0;  // false when it is done

  // None for a kind that doesn't exist.
  static std::unique_ptr<MMOGhostAction> Create(MMOGhostActor& kActor, const MMOGhostActionData& kData);

 protected:
  MMOGhostActor& m_kActor;
  const MMOGhostActionData m_kData;
};

}  // namespace client
