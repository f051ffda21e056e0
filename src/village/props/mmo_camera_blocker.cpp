/*
 * Fades a mesh while it blocks the line from the camera to the avatar. On creation it copies the
 * renderer's materials and gives the copies the transparent form of their shader. A timed check
 * then tests houses and colliders against that line, and only a changed result starts a fade. The
 * fade moves one shared alpha over the copies frame by frame, and the original materials return
 * when a fade-in has ended.
 */
#include "village/props/mmo_camera_blocker.h"

#include <algorithm>

#include "engine/core/clock.h"
#include "engine/graphics/material.h"
#include "engine/graphics/shader.h"
#include "engine/physics/collider.h"
#include "engine/render/mesh_renderer.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "village/actors/mmo_building.h"
#include "village/actors/target_attach_camera.h"

namespace client {
namespace {

constexpr float kHouseAlpha = 0.12f;  // else a roof below the camera veils the whole picture
constexpr int kBehindSolids = 2450;
constexpr int kSeeThrough = 3001;

}  // namespace

void MMOCameraBlocker::describe(engine::Description& d) {
  d.field("checkCycle", &MMOCameraBlocker::checkCycle);
  d.field("showShadowWhenFadeIn", &MMOCameraBlocker::showShadowWhenFadeIn);
}

void MMOCameraBlocker::onCreate() {
  for (auto* house : object().allBelow<MMOBuilding>()) m_arrHouse.emplace_back(house);
  if (!m_arrHouse.empty()) {
    m_fFadedAlpha = kHouseAlpha;
    checkCycle = 0;  // it may soon cover half the picture
  }
  m_kRenderer = object().getBelow<engine::MeshRenderer>();
  for (auto* collider : object().allBelow<engine::Collider>()) m_arrCollider.emplace_back(collider);
  if (m_kRenderer) m_kOriginalMaterial = m_kRenderer->sharedMaterials();
  m_kTransparentMaterial = MakeTransparent();
  // Without a renderer the material list is empty too, so that case also switches the component
  // off. Houses alone don't keep it on: at least one collider is needed.
  if (m_arrCollider.empty() || m_kTransparentMaterial.empty()) setEnabled(false);
}

MMOCameraBlocker::Materials MMOCameraBlocker::MakeTransparent() const {
  Materials copies;
  for (const auto& own : m_kOriginalMaterial) {
    // One unsuited material discards all copies, because the list replaces the renderer's whole
    // set and has to match it slot by slot.
    if (!own || !own->shader()) return {};
    // A copy keeps the changes of shader, queue and alpha away from other objects that share the
    // material.
    copies.push_back(std::make_shared<engine::Material>(*own));
    if (!copies.back()->setShader(own->shader()->name() + "Transparent")) return {};
    copies.back()->setRenderQueue(kBehindSolids);
  }
  return copies;
}

void MMOCameraBlocker::onFrame() {
  if (m_kBlockCheckTimer.GetElapsedTime() >= checkCycle) CheckView();
  if (m_eFadingState != eFadingState::None) Fade();
}

void MMOCameraBlocker::CheckView() {
  m_kBlockCheckTimer.Reset();
  const auto* camera = TargetAttachCamera::Instance();
  const engine::SceneObject* target = camera ? camera->GetCamTarget() : nullptr;
  if (target) UpdateFadingState(camera->object().position(), target->position() + TARGET_OFFSET);
}

void MMOCameraBlocker::UpdateFadingState(const engine::Vec3& vStart, const engine::Vec3& vEnd) {
  const engine::Ray view{vStart, engine::normalizedOrZero(vEnd - vStart)};
  const float length = glm::distance(vStart, vEnd);
  const bool blocking =
      std::ranges::any_of(m_arrHouse, [&](const auto& house) { return house && house->IsClose(vStart, vEnd); }) ||
      std::ranges::any_of(m_arrCollider,
                          [&](const auto& collider) { return collider && collider->raycast(view, length); });
  // An unchanged result must not start a fade again. As m_bBlocking begins as false, the first
  // change is to blocking, so the copies are on the renderer before a fade-in can run.
  if (blocking == m_bBlocking) return;
  m_bBlocking = blocking;
  SetRenderQueue(blocking || !showShadowWhenFadeIn ? kSeeThrough : kBehindSolids);
  if (blocking && m_kRenderer) m_kRenderer->setSharedMaterials(m_kTransparentMaterial);
  m_eFadingState = blocking ? eFadingState::FadingOut : eFadingState::FadingIn;
}

void MMOCameraBlocker::SetRenderQueue(int iQueue) {
  for (const auto& material : m_kTransparentMaterial) material->setRenderQueue(iQueue);
}

void MMOCameraBlocker::Fade() {
  static const engine::PropertyId kAlpha("_Alpha");
  const float goal = m_eFadingState == eFadingState::FadingIn ? 1 : m_fFadedAlpha;
  // Starts from the current alpha, so a change of direction halfway doesn't jump. At speed 2 the
  // way from 1 to 0.4 takes 0.3 seconds. moveTowards stops exactly on the goal, which the
  // comparison below relies on.
  m_fCurrentAlpha = engine::moveTowards(m_fCurrentAlpha, goal, FADING_SPEED * engine::Clock::current().deltaTime());
  for (const auto& material : m_kTransparentMaterial) material->setFloat(kAlpha, m_fCurrentAlpha);
  if (m_fCurrentAlpha != goal) return;
  if (m_eFadingState == eFadingState::FadingIn && m_kRenderer) m_kRenderer->setSharedMaterials(m_kOriginalMaterial);
  m_eFadingState = eFadingState::None;
}

}  // namespace client
