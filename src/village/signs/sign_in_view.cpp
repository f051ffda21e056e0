/*
 * Sets a sign's scale by its distance from the camera and then pushes it back inside the picture,
 * afresh in each late step.
 */
#include "village/signs/sign_in_view.h"

#include "engine/render/camera.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/widget.h"

namespace client {
namespace {

using engine::Vec2;
using engine::Vec3;

constexpr float kFullSize = 5.5f;                         // from this far away; nearer ones would grow
constexpr Vec2 kLowest{0.01f, 0}, kHighest{0.99f, 0.9f};  // above stands the menu

bool IsInView(const Vec3& vPlace) {
  return vPlace.z > 0 && vPlace.x > 0 && vPlace.x < 1 && vPlace.y > 0 && vPlace.y < 1;
}

}  // namespace

void SignInView::describe(engine::Description& d) {
  d.field("m_kWhole", &SignInView::m_kWhole).field("m_fScale", &SignInView::m_fScale);
}

void SignInView::onLate() {
  const engine::Camera* camera = engine::Camera::main(world());
  if (camera == nullptr) return;
  // Undoes the last frame's shift, so that shifts don't add up.
  object().setLocalPosition(Vec3(0));
  const Vec3 place = camera->worldToViewport(object().position());
  // Depth 2.75 gives half the size, which looks as large as full size at 5.5.
  m_fShare = engine::clamp01(place.z / kFullSize);
  object().setLocalScale(Vec3(m_fScale * m_fShare));
  // A sign whose own place is out of view isn't dragged in.
  if (!m_kWhole || !IsInView(place)) return;
  const auto corners = m_kWhole->worldCorners();
  const Vec2 low = camera->worldToViewport(corners[0]), high = camera->worldToViewport(corners[2]);
  // A left edge at -0.04 moves right by 0.05, to 0.01.
  const Vec2 shift = glm::max(kLowest - low, Vec2(0)) + glm::min(kHighest - high, Vec2(0));
  if (shift != Vec2(0)) object().setPosition(camera->viewportToWorld(place + Vec3(shift, 0)));
}

}  // namespace client
