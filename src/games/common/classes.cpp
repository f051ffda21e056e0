/*
 * Registers the component class that several games share with the engine.
 */
#include "games/common/classes.h"

#include "engine/scene/class_info.h"
#include "games/common/run_ready_item.h"

namespace client {

void RegisterGameClasses() { engine::registerClasses<RunReadyItem>(); }

}  // namespace client
