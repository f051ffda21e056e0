/*
 * Makes the sound components known to the engine's class registry in one call.
 */
#include "foundation/sound/classes.h"

#include "engine/scene/class_info.h"
#include "foundation/sound/sound_manager.h"
#include "foundation/sound/sound_object.h"

namespace client {

void RegisterSoundClasses() { engine::registerClasses<SoundManager, SoundObject>(); }

}  // namespace client
