#pragma once

namespace client {

// Whether the player wants to end a game that runs in step. Alone, the game waits for the answer.
void AskToEndGame();

}  // namespace client
