#pragma once

#include <string>

#include "engine/core/current.h"
#include "engine/scene/world.h"

namespace client {

// What the game socket needs of the application: the next scene. The application puts its own
// scene changer in front.
class SocketFrontEnd : public engine::Current<SocketFrontEnd> {
 public:
  virtual ~SocketFrontEnd() = default;

  virtual void ChangeScene(const std::string& strScene) {
    engine::World& world = engine::World::current();
    if (world.activeScene() != strScene) world.loadScene(strScene);
  }
};

}  // namespace client
