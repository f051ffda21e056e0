/*
 * Registers in one call the engine's and the client's classes that a village scene is built from,
 * which has to happen before such a scene is read into a world.
 */
#pragma once

#include "engine/animation/classes.h"
#include "engine/audio/classes.h"
#include "engine/physics/classes.h"
#include "engine/ui/classes.h"
#include "foundation/effects/classes.h"
#include "foundation/scene/classes.h"
#include "foundation/sound/classes.h"
#include "village/classes.h"

// All that a village with its avatars is made of.
inline void RegisterVillage() {
  engine::registerAnimationClasses();
  engine::registerAudioClasses();
  engine::registerPhysicsClasses();
  engine::registerUiClasses();
  client::RegisterSceneHelperClasses();
  client::RegisterSoundClasses();
  client::RegisterEffectClasses();
  client::RegisterVillageClasses();
}
