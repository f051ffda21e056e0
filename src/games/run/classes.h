#pragma once

namespace client {

void RegisterRunGame();

}  // namespace client
