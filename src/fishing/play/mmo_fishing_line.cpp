/*
 * Hangs a chain of bones from the rod's tip and draws a smooth line through them. Late in each
 * frame, MoveBones blends two sets of places by the simulation weight: those of the swinging rope,
 * and those on the led way to the target. DrawLine then samples the spline and hands its points to
 * the renderer. The setters only store targets, towards which the weights move frame by frame.
 */
#include "fishing/play/mmo_fishing_line.h"

#include <string>

#include "engine/render/line_renderer.h"
#include "engine/render/particle_system.h"
#include "engine/scene/description.h"
#include "engine/scene/world.h"

namespace client {

void MMOFishingLine::describe(engine::Description& d) {
  using C = MMOFishingLine;
  d.field("looseLineCurve", &C::looseLineCurve).field("looseSpeed", &C::looseSpeed);
  d.child("LineRenderer", &C::m_kLineRenderer).child("FX_FishingFoam01", &C::m_kFXFishingFoam);
}

void MMOFishingLine::onCreate() {
  // Ten steps need eleven points, as both ends are drawn.
  if (m_kLineRenderer) m_kLineRenderer->setPointCount(SPLINE_STEP_COUNT + 1);
  engine::SceneObject* bone = object().find("Bone_1");
  while (bone != nullptr) {
    m_kBones.emplace_back(bone);
    // Each bone is looked up from the one before, so the chain ends at the first number that is
    // missing. With Bone_1 stored the size is 1, and Bone_2 comes next.
    bone = bone->find("Bone_" + std::to_string(m_kBones.size() + 1));
  }
  m_kSpline.Initialize(m_kBones);
  m_kRope.Initialize(m_kBones);
  if (m_kFXFishingFoam) m_kFXFishingFoam->stopAndClear();
}

engine::SceneObject* MMOFishingLine::GetLastBone() const { return m_kBones.empty() ? nullptr : m_kBones.back().get(); }

void MMOFishingLine::SetSimulationWeight(float fWeight, float fFadingSpeed) {
  m_fTargetSimulationWeight = fWeight;
  m_fSimulationWeightFadingSpeed = fFadingSpeed;
}

void MMOFishingLine::onLate() {
  if (m_kBones.size() < 2) return;
  MoveBones(world().clock().deltaTime());
  DrawLine();
  if (m_bActiveFXFishingFoam && m_kFXFishingFoam) m_kFXFishingFoam->object().setPosition(GetLastBone()->position());
}

void MMOFishingLine::MoveBones(float fDelta) {
  m_fSimulationWeight =
      engine::moveTowards(m_fSimulationWeight, m_fTargetSimulationWeight, m_fSimulationWeightFadingSpeed * fDelta);
  if (m_fSimulationWeight < 1) {
    // Slack only shows in the led places, so its weight rests while the rope has full weight.
    m_fCurrentLooseWeight = engine::moveTowards(m_fCurrentLooseWeight, m_fTargetLooseWeight, looseSpeed * fDelta);
  }
  if (m_fSimulationWeight > 0) m_kRope.Swing(fDelta);
  // Bone 0 is left where the rod holds it, as the led places are measured from it.
  for (std::size_t i = 1; i < m_kBones.size(); ++i) {
    if (!m_kBones[i]) continue;
    const engine::Vec3 led = m_fSimulationWeight < 1 ? GetLedPosition(i) : engine::Vec3(0);
    m_kBones[i]->setPosition(m_fSimulationWeight > 0 ? engine::lerp(led, m_kRope.GetPosition(i), m_fSimulationWeight)
                                                     : led);
  }
  if (m_fSimulationWeight <= 0) m_kRope.Follow();
}

// On the straight way from the rod to the water, or sagging below it.
engine::Vec3 MMOFishingLine::GetLedPosition(std::size_t i) const {
  // Of five bones, number 2 gets 2 / 4 = 0.5, half of the way. The division needs two bones or
  // more, which onLate sees to.
  const float t = static_cast<float>(i) / static_cast<float>(m_kBones.size() - 1);
  const engine::Vec3 straight = engine::lerp(m_kBones.front()->position(), m_vTargetPosition, t);
  return straight + engine::kUp * (m_fCurrentLooseWeight * looseLineCurve.evaluate(t));
}

void MMOFishingLine::DrawLine() {
  if (!m_kLineRenderer) return;
  m_kSpline.UpdatePoints();
  m_kSpline.SmoothSpline();
  const engine::SceneObject& space = m_kLineRenderer->object();
  for (int i = 0; i <= SPLINE_STEP_COUNT; ++i) {
    // The last point is asked for at exactly 1, so the line reaches the spline's end however the
    // step is rounded.
    const engine::Vec3 point = m_kSpline.GetPoint(i < SPLINE_STEP_COUNT ? static_cast<float>(i) * SPLINE_STEP : 1);
    m_kLineRenderer->setPoint(i, space.toLocal(point));
  }
}

// --- foam around the bobber ---

void MMOFishingLine::SetActiveFXFishingFoam(bool bActive, float fDelay) {
  m_bActiveFXFishingFoam = bActive;
  // A switch that still waits out its delay is dropped, or foam asked for earlier could start
  // after it was turned off.
  m_processFXFishingFoam.stop();
  m_processFXFishingFoam = run(SwitchFoam(bActive, fDelay));
}

engine::Routine MMOFishingLine::SwitchFoam(bool bActive, float fDelay) {
  if (fDelay > 0) co_await engine::waitSeconds(fDelay);
  if (!m_kFXFishingFoam) co_return;
  if (bActive) {
    m_kFXFishingFoam->object().setActive(true);
    m_kFXFishingFoam->play();
  } else {
    m_kFXFishingFoam->stop();
  }
}

}  // namespace client
