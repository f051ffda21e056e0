#pragma once

#include <memory>

#include "games/run/actor/run_actor_base.h"
#include "lockstep/actor/animation_event_callback.h"

namespace client {

class RunPlayer;
class RunSkill;

// What the animation states of a runner's model know.
struct RunHeroAniStateProperty : ActorAniStateGlobalProperty {
  RunPlayer* _kPlayer = nullptr;
  const RunSkill* _kSkill = nullptr;  // that wants to be seen
};

// The model of a runner, who has two: his own and the one that he turns into.
class RunHero : public RunActorBase {
 public:
  void Initialize(RunPlayer& kPlayer);
  void OnSpawn() override;
  void InitAnimationState(bool bInitState) override;
  bool DoAnimationSkill(const RunSkill& kSkill);
  bool IsCurClipOver() const;  // also where there is none

  engine::SceneObject& GetModel() const;  // where effects go
  const RunPlayer* GetRunner() const { return m_kRunner; }

 protected:
  std::unique_ptr<ActorAniStateBase> GetAniStateBase(eActorAnimationState eState) override;

 private:
  RunPlayer* m_kRunner = nullptr;
};

// Hears the steps of its model.
class RunHeroAnimationEvent : public AnimationEventCallback {
 public:
  RunHeroAnimationEvent();

 private:
  void _PlaySFX_Footstep(const AnimationEventData& kData);
};

}  // namespace client
