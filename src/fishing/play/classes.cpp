#include "fishing/play/classes.h"

#include "engine/scene/class_info.h"
#include "fishing/play/mmo_fishing_area.h"

namespace client {

void RegisterFishingPlayClasses() { engine::registerClasses<MMOFishingArea>(); }

}  // namespace client
