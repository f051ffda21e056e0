/*
 * Leads a block through its life, with one process for each state. Spawn calls OnSpawn and passes
 * on to Active, which goes on until somebody changes the state. Dead waits for its clip and passes
 * on to Despawn, which calls OnDespawn and has no state to follow. The processes hold the block by
 * reference, so it must outlive them.
 */
#include "games/run/actor/run_block_states.h"

#include <utility>

#include "engine/core/recycled.h"
#include "games/run/actor/run_block.h"
#include "games/run/data/run_timer.h"

namespace client {
namespace {

class RunBlock_State : public ProcessBase, public engine::Recycled {
 public:
  explicit RunBlock_State(RunBlock& kActor) : m_kActor(kActor) {}
  void OnStart() override {}
  bool OnProcess() override { return true; }

 protected:
  RunBlock& m_kActor;
};

class RunBlock_Spawn : public RunBlock_State {
 public:
  using RunBlock_State::RunBlock_State;
  void OnStart() override { m_kActor.OnSpawn(); }
  bool OnProcess() override { return false; }
  void OnEnd() override {
    m_bEnd = true;
    m_kActor.ChangeState(eRunActorState::Active);
  }
};

// Shows its end, if it has one to show.
class RunBlock_Dead : public RunBlock_State {
 public:
  using RunBlock_State::RunBlock_State;
  void OnStart() override {
    m_kTimer.Reset();
    // Without such an animation there is nothing to wait for, and the block is sent to Despawn
    // straight from here. The clip's length is asked only after the animation state has been taken
    // up.
    if (!m_kActor.DoAnimationState(eActorAnimationState::ACTOR_ANISTATE_DEAD)) return OnEnd();
    m_fDuration = m_kActor.GetCurAniState()->GetCurClipLength();
  }
  bool OnProcess() override { return m_kTimer.GetElapsedTime() < m_fDuration; }
  void OnEnd() override {
    m_bEnd = true;
    m_kActor.ChangeState(eRunActorState::Despawn);
  }

 private:
  RunTimer m_kTimer;
  IFloat m_fDuration;
};

class RunBlock_Despawn : public RunBlock_State {
 public:
  using RunBlock_State::RunBlock_State;
  void OnStart() override { m_kActor.OnDespawn(); }
  // True once and false from then on, so the state lasts one tick beyond its start.
  bool OnProcess() override { return std::exchange(m_bIsFirstTick, false); }

 private:
  bool m_bIsFirstTick = true;
};

}  // namespace

std::unique_ptr<ProcessBase> CreateRunBlockState(eRunActorState eState, RunBlock& kBlock) {
  switch (eState) {
    case eRunActorState::Spawn:
      return std::make_unique<RunBlock_Spawn>(kBlock);
    case eRunActorState::Active:
      return std::make_unique<RunBlock_State>(kBlock);
    case eRunActorState::Dead:
      return std::make_unique<RunBlock_Dead>(kBlock);
    case eRunActorState::Despawn:
      return std::make_unique<RunBlock_Despawn>(kBlock);
    case eRunActorState::None:
      break;
  }
  return nullptr;
}

}  // namespace client
