#include "fishing/classes.h"

#include "fishing/play/classes.h"

namespace client {

void RegisterFishingClasses() { RegisterFishingPlayClasses(); }

}  // namespace client
