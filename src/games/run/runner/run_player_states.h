/*
 * Offers the one function that makes a state's process.
 */
#pragma once

#include <memory>

#include "games/run/runner/run_player.h"

namespace client {

std::unique_ptr<ProcessBase> CreateRunPlayerState(RunPlayer::ePlayerState eState, RunPlayer& kPlayer);

}  // namespace client
