#pragma once

namespace client {

void RegisterBlockGame();  // its classes, and its row in the lobby

}  // namespace client
