#pragma once

#include "engine/scene/component.h"

namespace client {

// Keeps what is anchored at the left or right edge away from the notches of very wide screens.
class AnchorResolutionChecker : public engine::Component {
 public:
  static constexpr int ms_iOffset = 60;

  void onCreate() override;
};

}  // namespace client
