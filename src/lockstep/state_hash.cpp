/*
 * Mixes the game tick first and then the simulator's state into one number.
 */
#include "lockstep/state_hash.h"

#include "fixed/frame_timer.h"
#include "lockstep/lockstep_simulator.h"

namespace client {

std::uint64_t HashState(const LockStepSimulator& kSimulator) {
  StateHash hash;
  hash.Add(FrameTimer::ms_fGameTick);
  kSimulator.AddState(hash);
  return hash.GetValue();
}

}  // namespace client
