#pragma once

#include "engine/scene/component.h"

namespace client {

// Marks a house: nothing shows through it, so the follow camera stays on the target's side of its walls.
class MMOBuilding : public engine::Component {};

}  // namespace client
