/*
 * Draws the world a second time from a camera mirrored in the water's plane and gives the picture
 * to the water's materials. Creation builds that second camera and picks the shader for the
 * current quality. After that each late step copies the main camera's settings, places the mirror
 * and renders, in this order, because the render uses what the two steps before it have set. Only
 * quality level 0 mirrors; at other levels the water gets the plain shader and the component
 * switches itself off.
 */
#include "village/sky/mmo_water_script.h"

#include "engine/graphics/material.h"
#include "engine/graphics/render_target.h"
#include "engine/render/camera.h"
#include "engine/render/render_settings.h"
#include "engine/render/render_system.h"
#include "engine/render/renderer.h"
#include "engine/scene/description.h"
#include "engine/scene/world.h"
#include "village/common/actor_values.h"

namespace client {
namespace {

using engine::Mat4;
using engine::Vec3;
using engine::Vec4;

const engine::PropertyId kReflection = "_ReflectionTex";
constexpr const char* kMirroring = "EffectsShaders/Cartoon_Water_Code";
constexpr const char* kPlain = "EffectsShaders/Cartoon_Water_Code_Simple";
constexpr int kQueue = 2999;

// The plane of all points p with n * p + d = 0.
Mat4 ReflectionOn(Vec3 n, float d) {
  // The identity minus twice the part along n, which holds only for an n of length 1. With n = (0,
  // 1, 0) and d = -3, a height y becomes 6 - y: a point at 5 lands at 1.
  Mat4 matrix(1);
  for (int column = 0; column < 3; ++column) {
    for (int row = 0; row < 3; ++row) matrix[column][row] -= 2 * n[row] * n[column];
    matrix[3][column] = -2 * d * n[column];
  }
  return matrix;
}

float Sign(float value) { return static_cast<float>((value > 0) - (value < 0)); }

// Moves the near end of what is seen onto the plane, so that nothing below the water shows in it.
Mat4 Oblique(Mat4 mProjection, Vec4 vPlane) {
  // The far corner of the view on the plane's positive side, taken back into view space. It fixes
  // the scale below: the plane itself gets depth -w, the near end, and this corner gets depth +w,
  // the far end.
  const Vec4 corner = glm::inverse(mProjection) * Vec4(Sign(vPlane.x), Sign(vPlane.y), 1, 1);
  const Vec4 near = vPlane * (2 / glm::dot(vPlane, corner));
  for (int column = 0; column < 4; ++column) mProjection[column][2] = near[column] - mProjection[column][3];
  return mProjection;
}

}  // namespace

void MMOWaterScript::describe(engine::Description& d) {
  d.field("m_kTargetRenderer", &MMOWaterScript::m_kTargetRenderer)
      .field("ReflectSky", &MMOWaterScript::ReflectSky)
      .field("ReflectLayers", &MMOWaterScript::ReflectLayers)
      .field("ReflectionTextureSize", &MMOWaterScript::ReflectionTextureSize)
      .field("ClipPlaneOffset", &MMOWaterScript::ClipPlaneOffset);
}

void MMOWaterScript::onCreate() {
  m_kCamera = object().get<engine::Camera>();
  CreateReflectionCamera();
  // The listener hears later changes only, so the present level is applied by hand first.
  OnQuailityLevelChanged(engine::renderSettings().quality());
  m_iQualityChange = engine::renderSettings().qualityChanged.add(
      [this] { OnQuailityLevelChanged(engine::renderSettings().quality()); });
}

// The listener holds this object's pointer and must not outlive it.
void MMOWaterScript::onDestroy() { engine::renderSettings().qualityChanged.remove(m_iQualityChange); }

void MMOWaterScript::OnQuailityLevelChanged(int iLevel) {
  const bool mirrors = iLevel == 0;
  if (m_kTargetRenderer) {
    for (const auto& material : m_kTargetRenderer->materials()) {
      if (!material) continue;
      material->setShader(mirrors ? kMirroring : kPlain);
      material->setRenderQueue(kQueue);
    }
  }
  // The listener stays in place while the component is off, so a return to level 0 switches the
  // mirror on again.
  setEnabled(mirrors);
}

void MMOWaterScript::CreateReflectionCamera() {
  // Without a camera or water there is no mirror camera, and onLate then does nothing.
  if (!m_kCamera || !m_kTargetRenderer) return;
  engine::SceneObject* holder = world().create("ReflectionCam for " + object().name(), &object());
  auto* camera = holder->add<engine::Camera>();
  camera->setEnabled(false);  // it draws when it is told to
  camera->mirrored = true;
  camera->target = std::make_shared<engine::RenderTarget>(ReflectionTextureSize, ReflectionTextureSize);
  m_kReflectionCamera = camera;
}

void MMOWaterScript::onLate() {
  if (!engine::RenderSystem::drawsScreen) return;  // nobody sees the water
  if (m_kReflectionCamera && m_kCamera && m_kTargetRenderer && m_kTargetRenderer->visible()) UpdateRender();
}

void MMOWaterScript::UpdateRender() {
  CopyCamera();
  PlaceMirror();
  m_kReflectionCamera->render();
  // The time of day gives the water a material of its own: what it shows now counts.
  for (const auto& material : m_kTargetRenderer->sharedMaterials()) {
    if (material) material->setTexture(kReflection, m_kReflectionCamera->target);
  }
}

void MMOWaterScript::CopyCamera() {
  engine::Camera& mirror = *m_kReflectionCamera;
  mirror.clear = ReflectSky ? m_kCamera->clear : engine::ClearMode::Color;
  mirror.background = m_kCamera->background;
  mirror.near = m_kCamera->near;
  mirror.far = m_kCamera->far;
  // A layer must be wanted here and seen by the main camera. The water's own layer is taken out,
  // as the water would otherwise stand in its own mirror image.
  mirror.cullingMask = ReflectLayers & m_kCamera->cullingMask & ~CommonActorUnitValue::g_iWaterLayer;
}

void MMOWaterScript::PlaceMirror() {
  engine::Camera& mirror = *m_kReflectionCamera;
  const Vec3 normal = m_kTargetRenderer->object().up();
  const Vec3 lifted = m_kTargetRenderer->object().position() + normal * ClipPlaneOffset;
  const Mat4 reflection = ReflectionOn(normal, -glm::dot(normal, lifted));
  // Reflects the world first and looks at it with the main camera's view afterwards; the other way
  // round the plane would be taken in view space.
  const Mat4 view = m_kCamera->viewMatrix() * reflection;
  // Oblique needs the plane in view space. The 0 keeps the shift out of the direction, the 1 below
  // keeps it in for the point.
  const Vec3 seenNormal = glm::normalize(Vec3(view * Vec4(normal, 0)));
  const Vec3 seenPoint = Vec3(view * Vec4(lifted, 1));
  mirror.object().setPosition(engine::transformPoint(reflection, m_kCamera->object().position()));
  mirror.setViewMatrix(view);
  mirror.setProjection(Oblique(m_kCamera->projection(), Vec4(seenNormal, -glm::dot(seenPoint, seenNormal))));
}

}  // namespace client
