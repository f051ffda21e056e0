#pragma once

#include <string_view>
#include <vector>

#include "lockstep/actor/actor_ani_state_base.h"

namespace client {

// A state that can lay further clips over its own one, on some bones only: a shot while running.
class AniStateBase_Blend : public ActorAniStateBase {
 public:
  using ActorAniStateBase::ActorAniStateBase;

  bool Process() override;
  void End() override;
  void DoBlendStop() override;

  // None where the actor has no blend data for the clip. One that runs already goes on.
  AnimationStateController* DoBlendAnimationLegacy(eActorAnimationDefine eMotion) {
    return DoBlendAnimationLegacy(GetAniStateController(eMotion));
  }
  AnimationStateController* DoBlendAnimationLegacy(std::string_view strClip) {
    return DoBlendAnimationLegacy(GetAniStateController(strClip));
  }
  AnimationStateController* DoBlendAnimationLegacy(AnimationStateController* kController);
  void SetAnimationSpeed(eActorAnimationDefine eMotion, IFloat fSpeed);  // and of all that is laid over it

 protected:
  int _iProcess = 0;  // for subclasses

 private:
  std::vector<AnimationStateController*> m_listBlendState;
};

}  // namespace client
