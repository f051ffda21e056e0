/*
 * Declares three states that hand their own id and one shared property object to the base. They
 * differ in the clip that Start asks for and in how Process goes on. Ceremony leaves Process to
 * the base.
 */
#pragma once

#include "lockstep/actor/actor_ani_state_base.h"

// What any actor can do, whatever the game.
namespace client {

class ActorAniState_Idle : public ActorAniStateBase {
 public:
  explicit ActorAniState_Idle(ActorAniStateGlobalProperty& kProperty)
      : ActorAniStateBase(eActorAnimationState::ACTOR_ANISTATE_IDLE, kProperty) {}
  bool Start() override;
  bool Process() override;
};

class ActorAniState_Damage : public ActorAniStateBase {
 public:
  explicit ActorAniState_Damage(ActorAniStateGlobalProperty& kProperty)
      : ActorAniStateBase(eActorAnimationState::ACTOR_ANISTATE_DAMAGE, kProperty) {}
  bool Start() override;
  // Gives false as soon as IsCurClipOver holds for ZeroDot8, so the state doesn't wait for the
  // whole clip.
  bool Process() override { return !IsCurClipOver(IFloat::ZeroDot8); }
};

class ActorAniState_Ceremony : public ActorAniStateBase {
 public:
  explicit ActorAniState_Ceremony(ActorAniStateGlobalProperty& kProperty)
      : ActorAniStateBase(eActorAnimationState::ACTOR_ANISTATE_CEREMONY, kProperty) {}
  bool Start() override;
};

}  // namespace client
