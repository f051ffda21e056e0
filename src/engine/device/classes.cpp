/*
 * Registers WebView, the one class named here, with the scene's class registry.
 */
#include "engine/device/classes.h"

#include "engine/device/web_view.h"
#include "engine/scene/class_info.h"

namespace engine {

void registerDeviceClasses() { registerClasses<WebView>(); }

}  // namespace engine
