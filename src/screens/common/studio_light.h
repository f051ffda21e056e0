#pragma once

#include "engine/graphics/lighting.h"
#include "engine/render/camera.h"

namespace client {

// What the camera on its object sees stands in a soft daylight, whatever hour and weather it is outside.
class StudioLight : public engine::Component, public engine::CameraListener {
 public:
  void onPreCull(engine::Camera&) override;
  void onPostRender(engine::Camera&) override;

 private:
  engine::Lighting m_kOutside;
  engine::Color m_kSunColor;
};

}  // namespace client
