#pragma once

namespace client {

inline constexpr int kMostLockStepPlayers = 2;

}  // namespace client
