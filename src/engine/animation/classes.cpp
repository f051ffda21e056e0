/*
 * Makes the three animation components known to the scene's class registry in one call.
 */
#include "engine/animation/classes.h"

#include "engine/animation/animator.h"
#include "engine/animation/clip_player.h"
#include "engine/animation/head_look.h"
#include "engine/scene/class_info.h"

namespace engine {

void registerAnimationClasses() { registerClasses<Animator, ClipPlayer, HeadLook>(); }

}  // namespace engine
