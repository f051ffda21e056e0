/*
 * Declares the factory for an enemy's states; null for ones without a class.
 */
#pragma once

#include <memory>

#include "games/shooting/data/shooting_types.h"
#include "lockstep/process_base.h"

namespace client {

class ShootingEnemy;

std::unique_ptr<ProcessBase> CreateEnemyState(eActorState eState, ShootingEnemy& kActor);

}  // namespace client
