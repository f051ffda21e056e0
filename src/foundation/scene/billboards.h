#pragma once

#include "engine/render/camera.h"

namespace client {

// Turns its object to the camera, at most once a second.
class CameraFacingBillboard : public engine::Component {
 public:
  static constexpr int kLateOrder = 60;  // when cameras have moved
  enum Axis { up, down, left, right, forward, back };

  static void describe(engine::Description& d);
  static engine::Vec3 GetAxis(Axis eAxis);

  void onCreate() override;
  void onLate() override;

 private:
  engine::Ref<engine::Camera> referenceCamera;  // the main one unless set
  bool reverseFace = false;
  Axis axis = up;  // the camera's axis that is the object's up
  float m_fRotationSpeed = 0;
  float m_fRotationY = 0;
  float m_fLastExecuteTime = 0;
  bool m_bFirst = true;
};

// Looks away from the main camera all the time, so that what is written on it can be read.
class BillboardSetting : public engine::Component {
 public:
  static constexpr int kLateOrder = 60;
  void onStart() override;
  void onLate() override;
};

}  // namespace client
