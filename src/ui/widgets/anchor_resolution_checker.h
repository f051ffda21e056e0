#pragma once

#include "engine/graphics/window.h"
#include "engine/scene/component.h"

namespace client {

// Keeps what is anchored at the left or right edge away from the notches of very wide screens.
class AnchorResolutionChecker : public engine::Component {
 public:
  static constexpr int ms_iOffset = 60;

  void onCreate() override { onFrame(); }
  void onFrame() override;

 private:
  engine::ScreenWatch m_kScreen;
  int m_iShift = 0;  // given to the anchor
};

}  // namespace client
