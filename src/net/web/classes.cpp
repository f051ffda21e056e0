/*
 * Makes the two web classes known to the engine's class registry in one call.
 */
#include "net/web/classes.h"

#include "engine/scene/class_info.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/web_packet_module.h"

namespace client {

void RegisterNetWebClasses() { engine::registerClasses<CommonWebPacketProcess, WebPacketModule>(); }

}  // namespace client
