#include "pets/classes.h"

#include "engine/scene/class_info.h"
#include "pets/mmo_pet_event_caller.h"

namespace client {

void RegisterPetClasses() { engine::registerClasses<MMOPetEventCaller>(); }

}  // namespace client
