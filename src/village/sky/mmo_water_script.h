#pragma once

#include <cstdint>
#include <memory>
#include <optional>

#include "engine/core/callbacks.h"
#include "engine/core/math.h"
#include "engine/scene/component.h"

namespace engine {
class Camera;
class Description;
class Renderer;
}  // namespace engine

namespace client {

// On a scene's main camera: lets the water mirror the world. Slow devices show plain water instead.
class MMOWaterScript : public engine::Component {
 public:
  static constexpr int kLateOrder = 900;  // when the camera stands where it will draw from
  static void describe(engine::Description& d);

  void onCreate() override;
  void onLate() override;
  void onDestroy() override;

 private:
  void OnQuailityLevelChanged(int iLevel);
  void CreateReflectionCamera();
  void UpdateRender();
  void CopyCamera();
  void PlaceMirror();

  engine::Ref<engine::Renderer> m_kTargetRenderer;  // the water, whose up direction is the mirror's
  bool ReflectSky = true;
  std::uint32_t ReflectLayers = 0xffffffff;
  std::int32_t ReflectionTextureSize = 1024;
  float ClipPlaneOffset = 0.07f;

  engine::Ref<engine::Camera> m_kCamera;
  engine::Ref<engine::Camera> m_kReflectionCamera;
  int m_iQualityChange = 0;
};

}  // namespace client
