/*
 * Declares the factory for a hero's states; the caller owns the result.
 */
#pragma once

#include <memory>

#include "games/shooting/data/shooting_types.h"
#include "lockstep/process_base.h"

namespace client {

class ShootingPlayer;

std::unique_ptr<ProcessBase> CreatePlayerState(eActorState eState, ShootingPlayer& kActor);

}  // namespace client
