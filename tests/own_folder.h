#pragma once

#include <cstdlib>
#include <string>

#include "engine/files/files.h"

// For the files of one run, whoever else runs at the same time. It is gone with its owner.
struct OwnFolder {
  OwnFolder() {
    if (mkdtemp(path.data()) == nullptr) path.clear();
  }
  ~OwnFolder() { engine::removeFolder(path); }
  OwnFolder(const OwnFolder&) = delete;
  OwnFolder& operator=(const OwnFolder&) = delete;

  std::string path = "/tmp/client_XXXXXX";
};
