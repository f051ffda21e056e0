#pragma once

#include "engine/core/ref.h"
#include "games/block/block_game_const.h"

namespace engine {
class SceneObject;
}

namespace client {

class RenderQueueModifier;

// Shows a ball of that type in a group on the screen, in place of what stood there.
void ShowStillBall(RenderQueueModifier* kGroup, const engine::SceneObject& kTemplate, BallType eType);

}  // namespace client
