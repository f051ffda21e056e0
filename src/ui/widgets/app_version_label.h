#pragma once

#include "engine/scene/component.h"

namespace client {

// Writes the client's version into the label on its object: "1.2.0 (112)".
class AppVersionLabel : public engine::Component {
 public:
  void onStart() override;
};

}  // namespace client
