/*
 * Runs an effect through three stages: a wait, an animation between two poses, and an end.
 * onCreate hides the mesh and notes the time; onFrame shows it after the delay, blends m_start and
 * m_end by the elapsed share and may turn the result to the camera. In the frame after the
 * animation has run out, the effect starts over, goes away or stays, depending on its settings.
 * The times are read from the world's clock.
 */
#include "foundation/effects/effect_base.h"

#include <algorithm>
#include <glm/gtc/quaternion.hpp>

#include "engine/graphics/material.h"
#include "engine/render/camera.h"
#include "engine/render/particle_system.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"

namespace client {

void EffectBase::Pose::describe(engine::Description& d) {
  d.field("position", &Pose::position).field("rotation", &Pose::rotation).field("scale", &Pose::scale);
  d.field("color", &Pose::color).field("colorStrength", &Pose::colorStrength);
}

void EffectBase::describe(engine::Description& d) {
  using E = EffectBase;
  d.field("m_targetFps", &E::m_targetFps).field("m_onceDestroy", &E::m_onceDestroy);
  d.field("m_dontDestroy", &E::m_dontDestroy).field("m_loopingMode", &E::m_loopingMode);
  d.field("m_initialDelay", &E::m_initialDelay).field("m_animationDuration", &E::m_animationDuration);
  d.field("m_start", &E::m_start).field("m_end", &E::m_end);
  d.field("m_positionCurve", &E::m_positionCurve).field("m_rotationCurve", &E::m_rotationCurve);
  d.field("m_scaleCurve", &E::m_scaleCurve).field("m_colorCurve", &E::m_colorCurve);
  d.field("m_colorStrengthCurve", &E::m_colorStrengthCurve).field("m_lookAtCamera", &E::m_lookAtCamera);
  d.field("m_freezeRotationX", &E::m_freezeRotationX).field("m_freezeRotationY", &E::m_freezeRotationY);
  d.field("m_freezeRotationZ", &E::m_freezeRotationZ).field("m_bShowRenderer", &E::m_bShowRenderer);
}

void EffectBase::DestroySelf() {
  if (m_dontDestroy) {
    object().setActive(false);
  } else {
    object().destroy();
  }
}

void EffectBase::onCreate() {
  m_meshRenderer = object().get<engine::MeshRenderer>();
  if (m_meshRenderer) {
    // Hidden until onFrame has waited out the delay.
    m_meshRenderer->setEnabled(false);
    m_material = m_meshRenderer->material();
  }
  ResetParameter();
}

void EffectBase::ResetParameter() {
  m_spawnedAt = world().clock().time();
  m_startAnimationTime = m_lastUpdateAt = 0;
  m_isAnimationStarted = m_isAnimationExpired = false;
  // Puts the effect in its first pose for the wait, during which onFrame returns before it applies
  // one.
  if (m_initialDelay > 0) Apply(m_start);
  if (m_loopingMode == Once) ReserveAutoDestruction();
}

// Waits for the longest of all that belongs to the effect.
void EffectBase::ReserveAutoDestruction() {
  float longest = 0;
  for (const auto* particles : object().allBelow<engine::ParticleSystem>()) {
    const engine::ParticleSettings& settings = particles->settings();
    longest = std::max(longest, settings.startDelay.size() + settings.startLifetime.size());
  }
  for (const auto* effect : object().allBelow<EffectBase>()) {
    // A delay of 0.5 and a duration of 1 count as 1.5 seconds.
    longest = std::max(longest, effect->m_initialDelay + effect->m_animationDuration);
  }
  if (longest > 0 && m_onceDestroy) callLater(longest, [this] { DestroySelf(); });
}

void EffectBase::onFrame() {
  if (m_isAnimationExpired) {
    if (m_loopingMode == Loop) {
      // Starts the delay over too, so a loop pauses for m_initialDelay between rounds.
      ResetParameter();
    } else if (m_onceDestroy) {
      DestroySelf();
    }
    return;
  }
  const float now = world().clock().time();
  // At 30 a second, 1/60 s since the last update gives 0.5 and the frame is skipped. Zero or less
  // lifts the limit.
  if ((now - m_lastUpdateAt) * m_targetFps < 1 && m_targetFps > 0) return;
  if (now - m_spawnedAt < m_initialDelay) return;
  if (!m_isAnimationStarted) {
    if (m_meshRenderer && m_bShowRenderer) m_meshRenderer->setEnabled(true);
    m_isAnimationStarted = true;
    // Counted from the first frame after the delay, so elapsed starts at 0 however late that frame
    // comes.
    m_startAnimationTime = now;
  }
  const float elapsed = now - m_startAnimationTime;
  m_isAnimationExpired = elapsed > m_animationDuration;
  if (m_isAnimationExpired) return;
  // A duration of 0 must not be divided by; such an effect takes its curves at 0.
  Apply(PoseAt(m_animationDuration > 0 ? elapsed / m_animationDuration : 0));
  // Comes after Apply, which sets the rotation and would undo the turn.
  FaceCamera();
}

void EffectBase::Apply(const Pose& pose) {
  static const engine::PropertyId kTintColor = "_TintColor", kColorStrength = "_ColorStrength";
  object().setLocalPose(pose.position, engine::fromEuler(pose.rotation), pose.scale);
  // Without a mesh renderer only the object's pose is animated.
  if (!m_material) return;
  m_material->setColor(kTintColor, pose.color);
  m_material->setFloat(kColorStrength, pose.colorStrength);
}

EffectBase::Pose EffectBase::PoseAt(float t) const {
  const auto between = [t](const auto& from, const auto& to, const engine::Curve& curve) {
    return engine::lerp(from, to, curve.evaluate(t));
  };
  return {between(m_start.position, m_end.position, m_positionCurve),
          between(m_start.rotation, m_end.rotation, m_rotationCurve), between(m_start.scale, m_end.scale, m_scaleCurve),
          between(m_start.color, m_end.color, m_colorCurve),
          between(m_start.colorStrength, m_end.colorStrength, m_colorStrengthCurve)};
}

// Only an effect that doesn't turn by itself.
void EffectBase::FaceCamera() {
  const bool turns = m_start.rotation != engine::Vec3(0) || m_end.rotation != engine::Vec3(0);
  const engine::Camera* camera = m_lookAtCamera && !turns ? engine::Camera::main(world()) : nullptr;
  if (camera == nullptr) return;
  const engine::Vec3 toCamera = camera->object().position() - object().position();
  engine::Quat rotation = engine::fromToRotation(toCamera.z > 0 ? engine::kForward : -engine::kForward, toCamera);
  // Dropping a part leaves the quaternion shorter than 1, hence the normalize below: w 0.8 and x
  // 0.6 with X frozen become w 0.8, then w 1, which is no turn at all.
  if (m_freezeRotationX) rotation.x = 0;
  if (m_freezeRotationY) rotation.y = 0;
  if (m_freezeRotationZ) rotation.z = 0;
  object().setRotation(glm::normalize(rotation));
  // Apart from the reset to 0 this is set only here, so the limit by m_targetFps holds back just
  // the effects that face the camera.
  m_lastUpdateAt = world().clock().time();
}

}  // namespace client
