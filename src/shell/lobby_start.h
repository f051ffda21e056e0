#pragma once

#include "engine/scene/component.h"

namespace client {

// What the lobby begins with: its music, its first screen, and the services that need some time before they are wanted.
class LobbyStart : public engine::Component {
 public:
  void onStart() override;
};

}  // namespace client
