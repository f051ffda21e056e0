#pragma once

#include "engine/core/ref.h"
#include "engine/scene/component.h"

namespace engine {
class Description;
class Widget;
}  // namespace engine

namespace client {

// Keeps a sign close to the camera as small as it is over the player, and one that must be read inside the picture.
class SignInView : public engine::Component {
 public:
  static constexpr int kLateOrder = 110;  // when the camera has moved and the sign has its size

  static void describe(engine::Description& d);
  float GetShare() const { return m_fShare; }  // of its full size
  void onLate() override;

 private:
  engine::Ref<engine::Widget> m_kWhole;  // none: the picture's edge may cut it
  float m_fScale = 1;                    // its object's, at full size
  float m_fShare = 1;
};

}  // namespace client
