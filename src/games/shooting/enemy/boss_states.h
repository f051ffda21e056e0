/*
 * Declares the factory for a boss's states; null for ones without a class.
 */
#pragma once

#include <memory>

#include "games/shooting/data/shooting_types.h"
#include "lockstep/process_base.h"

namespace client {

class ShootingBoss;

std::unique_ptr<ProcessBase> CreateBossState(eActorState eState, ShootingBoss& kActor);

}  // namespace client
