/*
 * Makes the 2D box and polygon colliders known as scene classes.
 */
#include "engine/physics2d/classes.h"

#include "engine/physics2d/collider2d.h"
#include "engine/scene/class_info.h"

namespace engine {

void registerPhysics2dClasses() { registerClasses<BoxCollider2D, PolygonCollider2D>(); }

}  // namespace engine
