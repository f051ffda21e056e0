/*
 * Holds an effect's settings next to its running state. The settings, from m_targetFps to
 * m_bShowRenderer, are the fields listed in describe. The times and flags at the end are set anew
 * by ResetParameter, at creation and at each new round of a loop, while the renderer and its
 * material are fetched once.
 */
#pragma once

#include <memory>

#include "engine/animation/curve.h"
#include "engine/render/mesh_renderer.h"

namespace client {

// A mesh that moves, turns, grows and changes its tint by curves, may face the camera, and ends itself.
class EffectBase : public engine::Component {
 public:
  enum Style { Once = 0, Loop = 1 };

  static void describe(engine::Description& d);
  void DestroySelf();
  void SetProtectedObject(bool bProtected) { m_bProtectedObject = bProtected; }
  bool GetProtectedObejct() const { return m_bProtectedObject; }

  void onCreate() override;
  void onFrame() override;

 private:
  struct Pose {
    static void describe(engine::Description& d);
    engine::Vec3 position{0};
    engine::Vec3 rotation{0};  // Euler angles
    engine::Vec3 scale{1};
    engine::Color color;
    float colorStrength = 2;
  };

  void ResetParameter();
  void ReserveAutoDestruction();
  void Apply(const Pose& pose);
  Pose PoseAt(float t) const;
  void FaceCamera();

  float m_targetFps = 30;  // of those that face the camera
  // When false, an effect that plays once stays in its last pose.
  bool m_onceDestroy = true;
  bool m_dontDestroy = false;  // switches its object off instead
  Style m_loopingMode = Once;
  float m_initialDelay = 0;
  float m_animationDuration = 1;
  Pose m_start;
  Pose m_end;
  engine::Curve m_positionCurve{{0, 0, 0, 1}, {1, 1, 1, 0}};
  // This and the curves below copy m_positionCurve, which has to stay declared above them: members
  // are initialized in the order of their declaration.
  engine::Curve m_rotationCurve = m_positionCurve;
  engine::Curve m_scaleCurve = m_positionCurve;
  engine::Curve m_colorCurve = m_positionCurve;
  engine::Curve m_colorStrengthCurve = m_positionCurve;
  // Without effect where m_start or m_end has a rotation of its own.
  bool m_lookAtCamera = true;
  bool m_freezeRotationX = false;
  bool m_freezeRotationY = false;
  bool m_freezeRotationZ = false;
  bool m_bShowRenderer = true;
  bool m_bProtectedObject = false;

  engine::Ref<engine::MeshRenderer> m_meshRenderer;
  std::shared_ptr<engine::Material> m_material;
  float m_spawnedAt = 0;
  float m_startAnimationTime = 0;
  float m_lastUpdateAt = 0;
  bool m_isAnimationStarted = false;
  // Set when the elapsed time exceeds the duration; the next frame acts on it.
  bool m_isAnimationExpired = false;
};

}  // namespace client
