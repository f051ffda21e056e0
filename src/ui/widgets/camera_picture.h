#pragma once

#include <memory>

#include "engine/scene/component.h"

namespace engine {
class Camera;
class Description;
class RenderTarget;
}  // namespace engine

namespace client {

// Shows what a camera of its own sees in the texture widget on its object: a model within the interface. The camera
// works only while the picture is on.
class CameraPicture : public engine::Component {
 public:
  static void describe(engine::Description& d);
  void onStart() override;
  void onEnable() override { SwitchCamera(true); }
  void onDisable() override { SwitchCamera(false); }
  void onFrame() override;

 private:
  void SwitchCamera(bool bOn);

  engine::Ref<engine::Camera> m_kCamera;
  std::shared_ptr<engine::RenderTarget> m_kPicture;
};

}  // namespace client
