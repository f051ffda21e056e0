/*
 * Registers the game socket's two scene classes with the engine in one call.
 */
#include "net/socket/classes.h"

#include "engine/scene/class_info.h"
#include "net/socket/async_update.h"
#include "net/socket/server_connect.h"

namespace client {

void RegisterNetSocketClasses() { engine::registerClasses<AsyncUpdate, ServerConnect>(); }

}  // namespace client
