#pragma once

namespace engine {
class TweenPlayer;
}

namespace client {

// Puts what a player moves at its beginning, from where it plays next.
void ShowStart(engine::TweenPlayer& kPlayer);
// The same, and hides it: what waits for its first showing.
void HideAtStart(engine::TweenPlayer& kPlayer);

}  // namespace client
