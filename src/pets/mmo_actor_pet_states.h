#pragma once

#include <cstdint>

#include "engine/core/math.h"
#include "pets/mmo_actor_pet.h"
#include "pets/mmo_actor_pet_state_machine.h"
#include "village/common/actor_values.h"

namespace engine {
class SceneObject;
}

namespace client {

class MMOLocalProp;

class MMOActorPetState : public SimpleState<eMMOActorPetState> {
 public:
  explicit MMOActorPetState(MMOActorPet& kActor) : m_kActor(&kActor) {}
  bool CanStart() override { return static_cast<bool>(m_kActor); }

 protected:
  static constexpr float FOLLOW_LIMIT = 10;  // from the owner; from here on it is brought along
  void BringAlong(const engine::Vec3& vTarget);

  engine::Ref<MMOActorPet> m_kActor;
};

class MMOActorPetState_Idle : public MMOActorPetState {
 public:
  using MMOActorPetState::MMOActorPetState;
  bool Update(float fDelta) override;
  eMMOActorPetState GetState() const override { return eMMOActorPetState::Idle; }
};

// Runs after its owner, at the side on which it is.
class MMOActorPetState_Follow : public MMOActorPetState {
 public:
  static constexpr float FOLLOW_START_RANGE_FROM_OWNER_POSITION = 0.7f;
  static constexpr float FOLLOW_START_RANGE_FROM_OWNER_DESTINATION = 2;
  static constexpr float TARGET_POSITION_UPDATE_CYCLE = 0.5f;
  static constexpr float ARRIVAL_RANGE = 0.7f;  // twice as much while the owner stands
  static constexpr float SPEED_UP_DISTANCE = 3;
  static constexpr int MAX_TRY = 3;

  explicit MMOActorPetState_Follow(MMOActorPet& kActor);
  bool CanStart() override;
  void Start() override;
  void End() override;
  bool Update(float fDelta) override;
  eMMOActorPetState GetState() const override { return eMMOActorPetState::Follow; }

 private:
  engine::Vec3 GetTargetPosition(bool bUseOffset) const;
  engine::Vec3 GetOffset() const;
  bool UpdateTargetPosition(const engine::Vec3& vTarget);  // false where there is no way

  engine::Ref<MMOActorPlayer> m_kOwner;
  int m_iTryCount = 0;
  float m_fLastDistanceCheckElapsedTime = 0;
};

// On a seat: the one it was told, or one near its owner's.
class MMOActorPetState_Ride : public MMOActorPetState {
 public:
  MMOActorPetState_Ride(MMOActorPet& kActor, MMOLocalProp* kProp, bool bAtOnce);
  bool CanStart() override;
  void Start() override;
  bool CanEnd() override;
  void End() override;
  bool Update(float /*fDelta*/) override { return true; }
  eMMOActorPetState GetState() const override { return eMMOActorPetState::Ride; }

 private:
  bool TakeSeat(MMOLocalProp& kProp, int iPlayPos);  // false where that is none

  engine::Ref<MMOLocalProp> m_kLocalProp;
  std::uint8_t m_iPlayPos = 0;
  bool m_bAtOnce;
};

// Eats, is stroked, sits or lies, in front of its owner.
class MMOActorPetState_Action : public MMOActorPetState {
 public:
  static constexpr float TOLERANCE = 0.1f;

  MMOActorPetState_Action(MMOActorPet& kActor, eMMOActorPetAction eAction);
  bool CanStart() override;
  void Start() override;
  void End() override;
  bool Update(float fDelta) override;
  eMMOActorPetState GetState() const override { return eMMOActorPetState::Action; }

 private:
  float GetTargetDistance() const;
  float GetStrokeDistance(float fNose) const;  // where the owner's hand reaches its head
  void GoToOwner();
  void BeginAction();
  void CreateBowl();

  eMMOActorAnimationState m_eAnimationState = MMO_ACTOR_ANISTATE_NONE;
  engine::Ref<MMOActorPlayer> m_kOwner;
  int m_iStep = 0;
  engine::Ref<engine::SceneObject> m_kPropInstance;  // the bowl
  engine::Ref<engine::SceneObject> m_kPropBone;      // that carries it
  float m_fTargetDistance = 0;                       // from its owner
};

// Lies beside its fishing owner, and is glad with him.
class MMOActorPetState_WaitForFishing : public MMOActorPetState {
 public:
  explicit MMOActorPetState_WaitForFishing(MMOActorPet& kActor);
  ~MMOActorPetState_WaitForFishing() override { End(); }  // also when the pet goes
  bool CanStart() override;
  void Start() override;
  void End() override;
  bool Update(float fDelta) override;
  eMMOActorPetState GetState() const override { return eMMOActorPetState::WaitForFishing; }

 private:
  void OnFishingStateChanged(std::int32_t iState);  // a FishingActor::eState

  engine::Ref<MMOActorPlayer> m_kOwner;
  int m_iStep = 0;
  bool m_bLiesDown = false;  // as soon as it is in its place
  bool m_bEndFishing = false;
  int m_iListener = 0;
};

}  // namespace client
