/*
 * Registers the fishing components, first those of play, then those of show.
 */
#include "fishing/classes.h"

#include "fishing/play/classes.h"
#include "fishing/show/classes.h"

namespace client {

void RegisterFishingClasses() {
  RegisterFishingPlayClasses();
  RegisterFishingShowClasses();
}

}  // namespace client
