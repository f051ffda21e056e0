#pragma once

#include "foundation/singleton.h"

namespace engine {
class Camera;
class Description;
}  // namespace engine

namespace client {

// A camera that eases after an object, always seen from the same side. Without one it stays where it is.
class CameraManager : public SingletonMono<CameraManager> {
 public:
  static constexpr float g_fLerpSpeed = 5;  // shares of the way a second

  static void describe(engine::Description& d);

  // The camera stands that far behind the point, less one.
  void SetTarget(engine::SceneObject* transTarget, float fYaw, float fPitch, float fZoom);
  engine::Camera* GetCamera() const { return m_kCamera.get(); }

  void onCreate() override;
  void onFixedStep() override;

 private:
  engine::Vec3 m_vecOffset{0, 0, 1};
  engine::Ref<engine::SceneObject> m_transTarget;
  float m_fYaw = 0, m_fPitch = 0, m_fZoom = 0;
  engine::Vec3 m_vecLastPos{0};
  engine::Quat m_quatLastRot = engine::kNoRotation;
  engine::Ref<engine::Camera> m_kCamera;
};

}  // namespace client
