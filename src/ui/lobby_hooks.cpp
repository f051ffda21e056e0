/*
 * Holds the one set of hooks, made at first use, and answers the lobby question through it.
 */
#include "ui/lobby_hooks.h"

#include "engine/scene/world.h"

namespace client {

LobbyHooks& LobbyHooks::Instance() {
  static LobbyHooks hooks;
  return hooks;
}

bool IsLobby() {
  const auto& isLobby = LobbyHooks::Instance().IsLobby;
  return isLobby ? isLobby() : engine::World::current().activeScene() == "Lobby";
}

}  // namespace client
