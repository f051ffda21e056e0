#pragma once

#include <string>

#include "app/application.h"
#include "tests/own_folder.h"

namespace client {

// The whole client in a scene, without servers, window and sound. A test steps it by hand.
class ClientInScene : OwnFolder, public Application {
 public:
  explicit ClientInScene(const std::string& strScene, int iWidth = 1280, int iHeight = 720)
      : Application({.options = {.offscreen = true, .width = iWidth, .height = iHeight, .scene = strScene},
                     .content = CLIENT_CONTENT,
                     .files = OwnFolder::path,
                     .window = false,
                     .sound = false,
                     .clock = engine::Clock::Source::Manual}) {}
};

}  // namespace client
