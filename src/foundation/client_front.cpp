/*
 * Asks for the world's active scene before loading, so changing to the scene already shown does
 * not load it again.
 */
#include "foundation/client_front.h"

#include "engine/scene/world.h"

namespace client {

void ClientFront::ChangeScene(const std::string& strScene) {
  engine::World& world = engine::World::current();
  if (world.activeScene() != strScene) world.loadScene(strScene);
}

bool ClientFront::IsLobby() { return engine::World::current().activeScene() == "Lobby"; }

}  // namespace client
