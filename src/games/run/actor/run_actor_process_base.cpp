/*
 * Steps a timed process on an actor: StartProcess resets the clock, Process advances it, and it
 * ends when OnProcess returns false or EndProcess is called.
 */
#include "games/run/actor/run_actor_process_base.h"

#include <utility>

#include "games/run/actor/run_actor_base.h"
#include "games/run/data/run_timer.h"

namespace client {

void RunActorProcessBase::Initialize(RunActorBase& kActor) {
  m_kActor = &kActor;
  m_kPlayer = kActor.GetPlayer();
}

void RunActorProcessBase::StartProcess() {
  // Without a player nothing starts, as Process needs one for its speed.
  if (m_kPlayer == nullptr || std::exchange(m_bProcessing, true)) return;
  m_fElapsedTime = IFloat::Zero;
  OnStart();
}

void RunActorProcessBase::Process() {
  if (!m_bProcessing) return;
  // At multiplier 2, ten steps count as twenty ticks.
  m_fElapsedTime += RunTimer::ms_fOneFrameTick() * GetSpeedMultiplier();
  if (!OnProcess()) EndProcess();
}

void RunActorProcessBase::EndProcess() {
  // The flag is cleared first, so OnEnd runs once per start.
  if (std::exchange(m_bProcessing, false)) OnEnd();
}

IFloat RunActorProcessBase::GetSpeedMultiplier() const { return m_kPlayer->GetBlockSpeedMultiplier(); }
IFloat RunActorProcessBase::GetGravityMultiplier() const { return m_kPlayer->GetBlockGravityMultiplier(); }

}  // namespace client
