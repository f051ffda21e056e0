/*
 * Names the physics components in one call to the scene's class registration; Collider, being
 * abstract, isn't among them.
 */
#include "engine/physics/classes.h"

#include "engine/physics/block_collider.h"
#include "engine/physics/collider.h"
#include "engine/physics/rigid_body.h"
#include "engine/scene/class_info.h"

namespace engine {

void registerPhysicsClasses() {
  registerClasses<BoxCollider, SphereCollider, CapsuleCollider, MeshCollider, BlockCollider, RigidBody>();
}

}  // namespace engine
