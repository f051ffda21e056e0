#pragma once

#include <vector>

#include "engine/animation/curve.h"
#include "engine/scene/component.h"
#include "fishing/play/bezier_spline.h"
#include "fishing/play/fishing_rope.h"

namespace engine {
class Description;
class LineRenderer;
class ParticleSystem;
}  // namespace engine

namespace client {

// The line below a rod's tip: bones that swing by themselves, or lie on the way to the bobber's place on the water.
class MMOFishingLine : public engine::Component {
 public:
  static constexpr int SPLINE_STEP_COUNT = 10;
  static constexpr float SPLINE_STEP = 0.1f;
  static constexpr int kLateOrder = 50;  // when its rod has moved with the hand
  static void describe(engine::Description& d);

  void SetTargetPosition(const engine::Vec3& vPos) { m_vTargetPosition = vPos; }
  void SetLoose(bool bLoose) { m_fTargetLooseWeight = bLoose ? 1.0f : 0.0f; }
  void SetSimulationWeight(float fWeight, float fFadingSpeed);  // 1: it swings, 0: it is led
  engine::SceneObject* GetLastBone() const;
  void SetActiveFXFishingFoam(bool bActive, float fDelay);

  void onCreate() override;
  void onLate() override;

 private:
  void MoveBones(float fDelta);
  engine::Vec3 GetLedPosition(std::size_t i) const;
  void DrawLine();
  engine::Routine SwitchFoam(bool bActive, float fDelay);

  engine::Curve looseLineCurve;  // set by the template, as the next one
  float looseSpeed = 0;
  std::vector<engine::Ref<engine::SceneObject>> m_kBones;
  engine::Ref<engine::LineRenderer> m_kLineRenderer;
  BezierSpline m_kSpline;
  FishingRope m_kRope;
  float m_fSimulationWeight = 1;
  float m_fTargetSimulationWeight = 1;
  float m_fSimulationWeightFadingSpeed = 0.2f;
  engine::Vec3 m_vTargetPosition{0};
  float m_fTargetLooseWeight = 0;
  float m_fCurrentLooseWeight = 0;
  engine::Ref<engine::ParticleSystem> m_kFXFishingFoam;
  bool m_bActiveFXFishingFoam = false;
  engine::RoutineHandle m_processFXFishingFoam;
};

}  // namespace client
