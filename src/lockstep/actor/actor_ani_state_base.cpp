/*
 * Gives animation states their common handling of clips: finding the clip for a movement, starting
 * it and telling how far it has run. Both forms of DoAnimationLegacy pass through BeginMotion to
 * DoAnimationClipLegacy, which records the clip and its speed and resets the play timer. The
 * questions about the present clip are answered from that record, which End empties.
 */
#include "lockstep/actor/actor_ani_state_base.h"

#include "lockstep/actor/animation_controller.h"

namespace client {

// A state that never began a clip is over at its first Process.
bool ActorAniStateBase::Process() { return _kCurAniController != nullptr && _kCurAniController->IsPlaying(); }

void ActorAniStateBase::End() {
  _kCurAniController = nullptr;
  // With no movement on record, the same one can begin anew after End instead of counting as
  // already running. The clip itself isn't stopped.
  _eCurMotion = eActorAnimationDefine::ACTOR_ANI_NONE;
  _bIsEnableDelay = false;
}

void ActorAniStateBase::DoAnimationStop(eActorAnimationDefine eMotion) {
  if (AnimationStateController* clip = GetAniStateController(eMotion)) clip->Stop();
}

// --- movements ---

AnimationStateController* ActorAniStateBase::GetAniStateController(eActorAnimationDefine eMotion) const {
  const char* clip = GetRealMotionString(eMotion);
  return clip ? GetAniStateController(std::string_view(clip)) : nullptr;
}

AnimationStateController* ActorAniStateBase::GetAniStateController(std::string_view strClip) const {
  return _kProperty._kAni ? _kProperty._kAni->GetAnimationState(strClip) : nullptr;
}

bool ActorAniStateBase::IsCurMotion(eActorAnimationDefine eMotion, IFloat fSpeed) const {
  // Another speed counts as another movement, so a change of speed begins the clip again.
  return eMotion == _eCurMotion && fSpeed == _fMotionSpeed;
}

// The movement counts as the present one even where the model lacks it.
AnimationStateController* ActorAniStateBase::BeginMotion(eActorAnimationDefine eMotion, IFloat fSpeed,
                                                         IFloat fFadeLength, bool bImm) {
  _eCurMotion = eMotion;
  AnimationStateController* clip = GetAniStateController(eMotion);
  // A speed of zero is played as one. Without a clip for the movement, the clip before it stays
  // the present one and the caller gets null.
  if (clip) DoAnimationClipLegacy(*clip, fSpeed.IsZero() ? IFloat::iOne : fSpeed, fFadeLength, bImm);
  return clip;
}

AnimationStateController* ActorAniStateBase::DoAnimationLegacy(eActorAnimationDefine eMotion, IFloat fSpeed,
                                                               bool bImm) {
  return bImm || !IsCurMotion(eMotion, fSpeed) ? BeginMotion(eMotion, fSpeed, IFloat::Zero, bImm) : nullptr;
}

AnimationStateController* ActorAniStateBase::DoAnimationLegacy(eActorAnimationDefine eMotion, IFloat fSpeed,
                                                               IFloat fFadeLength) {
  return IsCurMotion(eMotion, fSpeed) ? nullptr : BeginMotion(eMotion, fSpeed, fFadeLength, false);
}

// The movement on record isn't changed, so the clip runs under its name. The property's _kAni must
// be set, as it is used here without a check.
void ActorAniStateBase::DoAnimationClipLegacy(AnimationStateController& kClip, IFloat fSpeed, IFloat fFadeLength,
                                              bool bImm) {
  _kCurAniController = &kClip;
  _fMotionSpeed = kClip.Speed = fSpeed;
  _kCurClipPlayTime.Reset();
  if (bImm) {
    _kProperty._kAni->Play(&kClip);
  } else {
    _kProperty._kAni->CrossFade(&kClip, fFadeLength);
  }
}

void ActorAniStateBase::DoAnimationLegacy_Reset() {
  if (_eCurMotion != eActorAnimationDefine::ACTOR_ANI_NONE) DoAnimationLegacy(_eCurMotion, IFloat::iOne, true);
}

// --- the present clip ---

bool ActorAniStateBase::IsCurClipOver(IFloat fPer) const {
  if (_kCurAniController == nullptr) return true;
  // The timer counts real time, so speed turns it into clip time: at speed 2, half of a 2 second
  // clip is over after 0.5 seconds. Abs lets clips that play backwards come to an end too.
  const IFloat played = _kCurClipPlayTime.GetElapsedTime() * IFloat::Abs(_kCurAniController->Speed);
  return played >= fPer * _kCurAniController->GetLength();
}

bool ActorAniStateBase::IsCurClipOverSub(IFloat fRest) const {
  // With a length of 2 seconds and a rest of 0.5, this is true from 1.5 seconds on.
  return _kCurAniController == nullptr || _kCurClipPlayTime.GetElapsedTime() >= _kCurAniController->GetLength() - fRest;
}

void ActorAniStateBase::SetCurClipTime(IFloat fTime) {
  // The play timer isn't moved along, so IsCurClipOver still counts from when the clip was begun.
  if (_kCurAniController) _kCurAniController->SetTime(fTime);
}

IFloat ActorAniStateBase::GetCurClipSpeed() const {
  // A clip that plays backwards at speed -1 can't be told from a missing one by this value.
  return _kCurAniController ? _kCurAniController->Speed : IFloat::iMinusOne;
}

void ActorAniStateBase::SetCurClipSpeed(IFloat fSpeed) {
  // _fMotionSpeed keeps the speed from the start, so asking again for the movement at that speed
  // still counts as running.
  if (_kCurAniController) _kCurAniController->Speed = fSpeed;
}

IFloat ActorAniStateBase::GetCurClipLength() const {
  return _kCurAniController ? _kCurAniController->GetLength() : IFloat::iMinusOne;
}

}  // namespace client
