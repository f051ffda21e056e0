#pragma once

namespace client {

void RegisterShootingGame();  // its classes, and its row in the lobby

}  // namespace client
