/*
 * Registers the video player component with the engine's scene classes.
 */
#include "engine/video/classes.h"

#include "engine/scene/class_info.h"
#include "engine/video/video_player.h"

namespace engine {

void registerVideoClasses() { registerClasses<VideoPlayer>(); }

}  // namespace engine
