#pragma once

namespace client {

void RegisterMemoryGame();  // its classes, and its row in the lobby

}  // namespace client
