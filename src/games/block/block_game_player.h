#pragma once

#include <cstdint>

#include "foundation/one_routine.h"
#include "games/block/block_game_user_data.h"
#include "village/actors/mmo_actor_base.h"

namespace client {

// The player's avatar below the board: aims, throws the balls, walks to where the first one came down.
class BlockGamePlayer : public MMOActorBase {
 public:
  enum class State : std::int32_t { None, Ready, Idle, Shoot, Move, Lose, Die, XPower, Revive };
  // How far a shot or a power attack has come. Its movement begins it; the game ends it.
  enum class eStep : std::uint8_t { Waiting, Firing, Done };

  void SpawnPlayer();
  void ChangeState(State eState);
  State GetState() const { return state; }
  void Look(const engine::Vec3& vForward);
  bool IsRotating() const { return isRotating; }
  void SetFastTurn(bool bFast) { m_bFastTurn = bFast; }
  void Move(const engine::Vec3& vTarget);
  void SetStep(eStep eNow) { m_eStep = eNow; }
  eStep GetStep() const { return m_eStep; }
  void SetUserData(BlockGameUserDataPtr kUserData) { m_kUserData = std::move(kUserData); }
  void SetUserCustomData(const MMOUserCustomData& kData) override;
  engine::SceneObject* GetFireFXPos();  // on the launcher; none without one

  static void describe(engine::Description& d);
  void onCreate() override;
  void onFrame() override;

 private:
  engine::Routine ProcessReady();
  engine::Routine ProcessIdle();
  engine::Routine ProcessShoot();
  engine::Routine ProcessMove();
  engine::Routine ProcessLose();
  engine::Routine ProcessDie();
  engine::Routine ProcessXPower();
  engine::Routine ProcessRevive();
  engine::SceneObject* GetLauncher() const;
  void SetWeaponRotation(bool bIdle);

  engine::Ref<engine::SceneObject> character;  // turns
  engine::Ref<MMOCustomActor> m_kCustomActor;
  engine::Ref<engine::Animator> animator;
  engine::Quat targetRotation = engine::kNoRotation, currentRotation = engine::kNoRotation;
  engine::Vec3 targetPosition{0};
  bool isRotating = false;
  bool m_bFastTurn = false;
  eStep m_eStep = eStep::Waiting;
  BlockGameUserDataPtr m_kUserData;
  engine::Ref<engine::SceneObject> m_transFireFXPos;
  State state = State::None;
  OneRoutine stateRoutine;
};

// What the avatar's movements call.
class BlockGamePlayerAnimationEvent : public engine::Component {
 public:
  void OnShootFire();

  static void describe(engine::Description& d);

 private:
  engine::Ref<BlockGamePlayer> m_kPlayer;
};

}  // namespace client
