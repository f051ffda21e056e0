#pragma once

#include "engine/physics/bullet.h"

namespace engine {

// Has the solver find out how bodies touch ground of cubes by rules made for it.
void registerBlockContacts(btCollisionDispatcher& dispatcher);

}  // namespace engine
