#pragma once

#include "engine/scene/component.h"

namespace client {

// The scene between the own room and the village: it shows while the connection is made.
class ServerConnect : public engine::Component {
 public:
  void onStart() override;
  void onFrame() override;

 private:
  bool m_bChangeScene = false;
};

}  // namespace client
