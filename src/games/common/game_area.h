#pragma once

namespace engine {
class Panel;
}

namespace client {

// Cuts a game's screen off at the area that its picture takes, where the scene has one.
void FitToGameArea(engine::Panel& kPanel);

}  // namespace client
