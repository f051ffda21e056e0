#pragma once

namespace client {

// Somebody to play as where a scene is started by itself: nobody has logged in then.
void useSamplePlayer();

}  // namespace client
