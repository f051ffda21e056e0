#pragma once

#include "engine/core/math.h"
#include "engine/scene/component.h"

namespace engine {
class Description;
}

namespace client {

// Circles a previewed model: its screen or a touch area turns, zooms and shifts it, and the camera eases after.
class MMOCharacterViewerCameraController : public engine::Component {
 public:
  static constexpr int kLateOrder = 20;

  engine::Ref<engine::SceneObject> target;  // made in front of the camera where the scene has none
  engine::Vec3 targetOffset{0};             // in world axes; the camera looks at the target less this
  float distance = 5;                       // read by Init
  float maxDistance = 20;
  float minDistance = 0.6f;
  float xSpeed = 200;
  float ySpeed = 200;
  int yMinLimit = -80;
  int yMaxLimit = 80;
  float zoomRate = 40;
  float zoomDampening = 5;
  float panSpeed = 0.3f;
  float panMinLimitX = -1, panMaxLimitX = 1;
  float panMinLimitY = -1, panMaxLimitY = 1;
  bool rotateTargetY = true;  // sideways drags turn the model instead of moving the camera

  // Starts from where the camera stands now. Shifts survive it.
  void Init();
  void Orbit(float vDelta_x, float vDelta_y);
  void Pan(float vDelta_x, float vDelta_y);
  void Zoom(float fAmount);  // above 0 comes closer, as far as the distance allows
  // For a model of another size than the one that distances and offsets are meant for: so many times as far from it,
  // and so much higher. The camera eases there, except right after Init.
  void Fit(float fScale, float fLift);
  float Pitch() const { return yDeg; }
  float Yaw() const { return xDeg; }
  float Distance() const { return currentDistance; }

  static void describe(engine::Description& d);
  void onEnable() override { Init(); }
  void onStart() override { Init(); }
  void onLate() override;

 private:
  float xDeg = 0;
  float yDeg = 0;
  float currentDistance = 0;
  float desiredDistance = 0;
  bool m_bFitted = false;  // since Init
  float m_fScale = 1, m_fDesiredScale = 1;
  float m_fLift = 0, m_fDesiredLift = 0;
};

}  // namespace client
