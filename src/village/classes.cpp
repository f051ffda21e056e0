/*
 * Passes one call on to the registration functions of the village's seven areas, so that a caller
 * needs only this one to make all their classes known.
 */
#include "village/classes.h"

#include "village/actors/classes.h"
#include "village/ghosts/classes.h"
#include "village/hud/classes.h"
#include "village/props/classes.h"
#include "village/room/classes.h"
#include "village/signs/classes.h"
#include "village/sky/classes.h"

namespace client {

void RegisterVillageClasses() {
  RegisterVillageActorsClasses();
  RegisterVillageGhostClasses();
  RegisterVillageHudClasses();
  RegisterVillagePropClasses();
  RegisterVillageRoomClasses();
  RegisterVillageSignsClasses();
  RegisterVillageSkyClasses();
}

}  // namespace client
