#pragma once

#include <string>

#include "engine/animation/clip_player.h"
#include "fixed/ivector3.h"
#include "games/run/actor/run_actor_process_base.h"
#include "games/run/data/run_sound_rows.h"

namespace engine {
class Description;
}

// What blocks can do by themselves. Times are seconds of their runner's pace.
namespace client {

// Takes a block away that its runner has left behind. Every block has one.
class RunActorProcessAutoDestroy : public RunActorProcessBase {
 public:
  void SetDistance(IFloat fDistance) { DistanceFromCamera = fDistance; }
  static void describe(engine::Description& d);

 protected:
  bool OnProcess() override;

 private:
  IFloat Delay;               // 0: it stays as long as it is near
  IFloat DistanceFromCamera;  // behind the runner; 0: any
};

// Waits a while before it acts.
class RunActorProcessDelayed : public RunActorProcessBase {
 public:
  static void describe(engine::Description& d);

 protected:
  void OnStart() final;
  bool OnProcess() final;
  virtual void Place() = 0;  // as it is while it waits
  virtual void Begin() = 0;
  virtual bool Act() = 0;  // false: it is over

 private:
  IFloat Delay;
  bool m_bWaiting = false;
};

// Stands and then runs, as its clips show it.
class RunActorProcessDoAnimationState : public RunActorProcessDelayed {
 protected:
  void Place() override;
  void Begin() override;
  bool Act() override { return true; }
  void OnEnd() override;
};

enum class eRunMoveType : std::int32_t { Default, Endless, PingPong };
inline constexpr const char* kRunMoveTypeNames[] = {"Default", "Endless", "PingPong"};
inline const auto& enumNames(eRunMoveType) { return kRunMoveTypeNames; }

// Begins aside and slides to where the stage has put it.
class RunActorProcessMove : public RunActorProcessDelayed {
 public:
  static void describe(engine::Description& d);

 protected:
  void Place() override;
  void Begin() override;
  bool Act() override;

 private:
  IVector3 StartOffset;
  IFloat MoveDuration;
  eRunMoveType MoveType = eRunMoveType::Default;
  eRunSFXIndex StartSFX = eRunSFXIndex::None, EndSFX = eRunSFXIndex::None;

  IVector3 m_vStartPosition, m_vTargetPosition, m_vDirection;
  IFloat m_fMoveSpeed;
};

class RunActorProcessRotate : public RunActorProcessDelayed {
 public:
  static void describe(engine::Description& d);

 protected:
  void Place() override;
  void Begin() override {}
  bool Act() override;

 private:
  IFloat StartRotation, TargetRotation, RotateDuration;  // degrees; seconds
  eRunMoveType RotateType = eRunMoveType::Default;

  IFloat m_fFrom, m_fTo;  // the present turn of one that goes to and fro
  IFloat m_fRotateSpeed;
};

// Jumps, or falls from above.
class RunActorProcessJump : public RunActorProcessDelayed {
 public:
  static void describe(engine::Description& d);

 protected:
  void Place() override;
  void Begin() override;
  bool Act() override;

 private:
  void Play(const std::string& strClip) const;
  void Rise() const;
  void Sink() const;

  IFloat Velocity, Gravity;
  IFloat GroundOffset;  // of one that falls: from where it begins; else a height
  IFloat StartOffset;
  bool Falling = false, Repeat = false;
  eRunSFXIndex JumpUpSFX = eRunSFXIndex::None, JumpDownSFX = eRunSFXIndex::None;
  engine::Ref<engine::ClipPlayer> Animation;
  std::string IdleAnimation, JumpUpAnimation, JumpLoopAnimation, JumpDownAnimation;
  float AnimationSpeed = 1;

  IFloat m_fVelocity, m_fGroundHeight;
};

class RunActorProcessPlayAnimation : public RunActorProcessDelayed {
 public:
  static void describe(engine::Description& d);
  void onCreate() override;

 protected:
  void Place() override;
  void Begin() override;
  bool Act() override;
  void OnEnd() override;

 private:
  engine::Ref<engine::ClipPlayer> Animation;  // else the one on its object
  std::string AnimationName;
  float AnimationSpeed = 1;
  eRunSFXIndex StartSFX = eRunSFXIndex::None, EndSFX = eRunSFXIndex::None;
};

// Waits for its runner and goes along for a while.
class RunActorProcessFollow : public RunActorProcessBase {
 public:
  static void describe(engine::Description& d);

 protected:
  void OnStart() override;
  bool OnProcess() override;

 private:
  IFloat FollowDistance;
  eRunSFXIndex StartSFX = eRunSFXIndex::None, EndSFX = eRunSFXIndex::None;

  bool m_bWaiting = false;
  IFloat m_fStartPosition;
};

// Is thrown, and lies where it has fallen.
class RunActorProcessGravity : public RunActorProcessBase {
 public:
  static void describe(engine::Description& d);

 protected:
  void OnStart() override;
  bool OnProcess() override;

 private:
  IFloat VelocityXMin, VelocityXMax, VelocityYMin, VelocityYMax, Gravity;
  bool CheckGround = false;  // else it falls for ever
  IFloat Radius;

  IFloat m_fVelocityX, m_fVelocityY, m_fGroundHeight;
};

// Is drawn to its runner.
class RunActorProcessMagnet : public RunActorProcessBase {
 public:
  static void describe(engine::Description& d);

 protected:
  bool OnProcess() override;

 private:
  IFloat Range, FollowSpeed;
  IFloat Duration;  // 0: as long as it is there
};

}  // namespace client
