#pragma once

#include "engine/scene/component.h"

namespace client {

// What the lobby begins with: its music and its first screen.
class LobbyStart : public engine::Component {
 public:
  void onStart() override;
};

}  // namespace client
