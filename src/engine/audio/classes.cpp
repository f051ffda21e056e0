/*
 * Registers the listener and the source with the engine's component classes.
 */
#include "engine/audio/classes.h"

#include "engine/audio/audio_source.h"
#include "engine/scene/class_info.h"

namespace engine {

void registerAudioClasses() { registerClasses<AudioListener, AudioSource>(); }

}  // namespace engine
