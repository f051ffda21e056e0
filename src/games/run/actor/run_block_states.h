/*
 * Declares what makes the process for a block's state, null for None.
 */
#pragma once

#include <memory>

#include "games/run/data/run_types.h"
#include "lockstep/process_base.h"

namespace client {

class RunBlock;

std::unique_ptr<ProcessBase> CreateRunBlockState(eRunActorState eState, RunBlock& kBlock);

}  // namespace client
