#pragma once

#include "engine/scene/component.h"

namespace client {

// The pane beside a list, about what was chosen there: opens or closes it, with its sound if that changes anything.
void ShowDetailPane(engine::Component& kPane, bool bShow, bool bPlaySound = true);

}  // namespace client
