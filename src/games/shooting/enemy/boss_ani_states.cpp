/*
 * Gives a boss its animation states: locomotion gets a version of its own with a walk clip for
 * each of four directions, and all other states come from the factory that shooting actors share.
 */
#include "games/shooting/enemy/boss_ani_states.h"

#include <array>

namespace client {
namespace {

using Motion = eActorAnimationDefine;

// On the ground a boss walks to all sides without turning.
class ShootingBossActorAniState_Locomotion : public ShootingActorAniState_Locomotion {
 public:
  using ShootingActorAniState_Locomotion::ShootingActorAniState_Locomotion;

 protected:
  void Walk() override {
    static constexpr std::array kWalks{Motion::ACTOR_ANI_WALK_FRONT, Motion::ACTOR_ANI_WALK_BACK,
                                       Motion::ACTOR_ANI_WALK_LEFT, Motion::ACTOR_ANI_WALK_RIGHT};
    // GetWay() serves as the index here, so its values must run from 0 to 3 in the order of
    // kWalks.
    Motion walk = kWalks[static_cast<std::size_t>(GetWay())];
    // A boss that lacks the clip for this side walks with the front one.
    if (GetAniStateController(walk) == nullptr) walk = Motion::ACTOR_ANI_WALK_FRONT;
    DoAnimationLegacy(walk, IFloat::iOne, IFloat::ZeroDot3);
  }
};

}  // namespace

std::unique_ptr<ActorAniStateBase> CreateBossAniState(eActorAnimationState eState, ShootingAniStateProperty& kProperty,
                                                      ShootingActorBase& kActor) {
  if (eState != eActorAnimationState::ACTOR_ANISTATE_LOCOMOTION) {
    return CreateShootingAniState(eState, kProperty, kActor);
  }
  return std::make_unique<ShootingBossActorAniState_Locomotion>(kProperty, kActor);
}

}  // namespace client
