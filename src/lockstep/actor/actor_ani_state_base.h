#pragma once

#include <string_view>

#include "engine/core/recycled.h"
#include "fixed/frame_timer.h"
#include "fixed/ivector3.h"
#include "lockstep/actor/actor_motion.h"

namespace client {

class Actor;
class AnimationController;
class AnimationStateController;

// What the game tells all animation states of one actor. Games add their own.
struct ActorAniStateGlobalProperty {
  virtual ~ActorAniStateGlobalProperty() = default;

  Actor* _kParentActor = nullptr;
  AnimationController* _kAni = nullptr;
  bool _bFly = true;
  bool _bLocomotion = false;
  bool _bAttackStart = false;
  IFloat _fChargePer;
  bool _bLoopCancel = false;
  IFloat _fMoveSpeed = IFloat::iSix;
  IFloat _fAniMoveSpeed = IFloat::iOne;
  IFloat _fAttackSpeed = IFloat::iOne;
  IVector3 _vWantDir;
  IFloat _fLoopingTime;
  bool _bCeremonyResult = false;
  bool _bDamage = false;
};

// One thing that an actor visibly does. On top of the actor's stack it is processed each game frame; what another state
// is put upon ends, and goes on as it was left when that one is over.
class ActorAniStateBase : public engine::Recycled {
 public:
  ActorAniStateBase(eActorAnimationState eState, ActorAniStateGlobalProperty& kProperty)
      : _eState(eState), _kProperty(kProperty) {}
  virtual ~ActorAniStateBase() = default;

  virtual bool Start() { return true; }  // false: it doesn't want to begin
  virtual bool Process();                // false: it is over
  virtual void End();
  virtual void DoAnimationStop(eActorAnimationDefine eMotion);
  virtual void DoBlendStop() {}

  // A movement that runs already goes on, unless it is wanted immediately. None where nothing new has begun.
  AnimationStateController* DoAnimationLegacy(eActorAnimationDefine eMotion, IFloat fSpeed, bool bImm);
  AnimationStateController* DoAnimationLegacy(eActorAnimationDefine eMotion, IFloat fSpeed, IFloat fFadeLength);
  void DoAnimationLegacy_Reset();  // the present movement from its beginning
  // Any clip of the model in place of the movement's own.
  void DoAnimationClipLegacy(AnimationStateController& kClip, IFloat fSpeed, IFloat fFadeLength, bool bImm);

  AnimationStateController* GetAniStateController(eActorAnimationDefine eMotion) const;
  AnimationStateController* GetAniStateController(std::string_view strClip) const;
  // The clip's time has passed, or this share of it. Also true where there is no clip.
  bool IsCurClipOver(IFloat fPer = IFloat::iOne) const;
  bool IsCurClipOverSub(IFloat fRest) const;  // so many seconds are left, whatever the speed
  void SetCurClipTime(IFloat fTime);
  IFloat GetCurClipSpeed() const;  // -1 without a clip, and so the length
  void SetCurClipSpeed(IFloat fSpeed);
  IFloat GetCurClipLength() const;

  bool GetIsPrevClear() const { return _bClearPrev; }
  bool GetIsAllClear() const { return _bClearOldState; }
  bool GetIsEnableDelay() const { return _bIsEnableDelay; }
  eActorAnimationState GetState() const { return _eState; }
  eActorAnimationState GetNextState() const { return _eNextState; }
  eActorAnimationDefine GetCurMotion() const { return _eCurMotion; }

 protected:
  eActorAnimationState _eState;
  bool _bClearOldState = false;  // begins with an empty stack
  bool _bClearPrev = false;      // takes the place of the state before it
  bool _bIsEnableDelay = false;
  ActorAniStateGlobalProperty& _kProperty;
  eActorAnimationDefine _eCurMotion = eActorAnimationDefine::ACTOR_ANI_NONE;
  IFloat _fMotionSpeed = IFloat::iOne;
  AnimationStateController* _kCurAniController = nullptr;
  FrameTimer _kCurClipPlayTime;
  eActorAnimationState _eNextState = eActorAnimationState::ACTOR_ANISTATE_NONE;  // when this one is over

 private:
  bool IsCurMotion(eActorAnimationDefine eMotion, IFloat fSpeed) const;
  AnimationStateController* BeginMotion(eActorAnimationDefine eMotion, IFloat fSpeed, IFloat fFadeLength, bool bImm);
};

}  // namespace client
