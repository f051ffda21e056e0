#pragma once

#include "engine/core/ref.h"
#include "engine/scene/component.h"

namespace engine {
class Camera;
class Description;
class TextureWidget;
}  // namespace engine

namespace client {

// Keeps a picture's material in the colour of the frame.
class SetFromBackBufferColor : public engine::Component {
 public:
  static void describe(engine::Description& d);
  void onCreate() override;
  void onFrame() override;

 private:
  engine::Ref<engine::TextureWidget> targetTexture;  // none: the one on this object
  engine::Ref<engine::Camera> m_targetCam;
};

}  // namespace client
