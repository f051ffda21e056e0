#pragma once

namespace client {

void RegisterStageAuthoring();  // for who lays out stages; the game doesn't need it

}  // namespace client
