/*
 * Makes NavAgent, NavLink and NavSurface known to the class registry in one call.
 */
#include "engine/navigation/classes.h"

#include "engine/navigation/nav_agent.h"
#include "engine/navigation/navigation.h"
#include "engine/scene/class_info.h"

namespace engine {

void registerNavigationClasses() { registerClasses<NavAgent, NavLink, NavSurface>(); }

}  // namespace engine
