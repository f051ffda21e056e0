/*
 * Declares a fish that keeps its own state, timer and offsets, so that its owner calls Initialize
 * once, passes on states and leaves the movement to onFrame.
 */
#pragma once

#include <cstdint>
#include <string_view>

#include "engine/animation/curve.h"
#include "engine/core/math.h"
#include "engine/scene/component.h"
#include "foundation/time_helper.h"

namespace engine {
class ClipPlayer;
class Description;
class SceneObject;
}  // namespace engine

namespace client {

// What moves below a bobber: it nibbles, bites and hangs at the line.
class MMODummyFish : public engine::Component {
 public:
  enum class eState : std::int32_t { None, Wait, Touch, TakeBait, Drag, Vanish };
  static void describe(engine::Description& d);

  // To be called before the first state: it sets the offsets that the movement starts from. The
  // target offset counts from the actor, and its height is replaced by that of the water.
  void Initialize(engine::SceneObject& kActor, const engine::Vec3& vTargetOffset, engine::SceneObject& kTarget,
                  float fWaterHeight, bool bIsTrash);
  void ChangeState(eState eState);
  void PlayAnimation(std::string_view strClip);

  void onCreate() override;
  void onFrame() override;

 private:
  engine::Vec3 GetGoal(const engine::Vec3& vOffset) const;  // at the bobber
  void Drag(bool bTurn);

  // Set by the template.
  engine::Vec3 initialPositionOffset{0}, initialRotationOffset{0}, touchPositionOffset{0};
  float initialTouchDelayMin = 0, initialTouchDelayMax = 0, touchDelayMin = 0, touchDelayMax = 0;
  // Share of the way per unit of time, as takeBaitSpeed is: at 2 the movement ends when the timer
  // reads 0.5.
  float touchSpeed = 0;
  engine::Curve touchPositionCurve;
  engine::Vec3 takeBaitPositionOffset{0};
  float takeBaitSpeed = 0;
  engine::Curve takeBaitPositionCurve;
  engine::Vec3 dragPositionOffset{0};
  float dragSpeed = 0;
  float dragAngularSpeed = 0;  // degrees a second

  engine::Ref<engine::ClipPlayer> m_kAnimation;
  engine::Ref<engine::SceneObject> m_kActorTransform;
  engine::Ref<engine::SceneObject> m_kTarget;  // the bobber
  eState m_eState = eState::None;
  float m_fWaterHeight = 0;
  // The first one is taken anew when the bite begins.
  engine::Vec3 m_vInitialOffset{0}, m_vTargetOffset{0};  // from the avatar
  TimeHelper m_kStateTimer{true};
  float m_fTouchDelay = 0;
  // Stays set after the first nibble and so selects the range for the next delays.
  bool m_bTouched = false;
  bool m_bIsTrash = false;
};

}  // namespace client
