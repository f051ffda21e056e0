/*
 * Fades a sign out while it would cover the followed avatar's face on the screen, and in again
 * afterwards. SetSign gathers the widgets to fade; Process asks HidesFace, moves one shared alpha
 * towards 0 or 1 and writes it to the widgets' panels. Without a main camera or a camera target
 * the sign counts as not in the way.
 */
#include "village/actors/sign_fade.h"

#include <algorithm>
#include <glm/geometric.hpp>
#include <utility>

#include "engine/core/clock.h"
#include "engine/render/camera.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/label.h"
#include "engine/ui/panel.h"
#include "engine/ui/widget.h"
#include "village/actors/target_attach_camera.h"

namespace client {
namespace {

using engine::Vec3;

constexpr float kFadeSpeed = 5;                     // a second
constexpr float kFace = 0.95f, kFaceRadius = 0.3f;  // of an avatar, above its feet

// What shows of it: a label is wider than a short name.
std::pair<Vec3, Vec3> CornersOf(const engine::Widget& kWidget) {
  engine::Rect area = kWidget.area();
  if (const auto* label = dynamic_cast<const engine::Label*>(&kWidget)) {
    // Only the printed part counts: an area 100 wide with 40 of text and pivot 0.5 moves 30 to the
    // right and becomes 40 wide.
    const float free = area.width - label->printedSize().x;
    area.x += free * label->pivot().x;
    area.width -= free;
  }
  const engine::SceneObject& place = kWidget.object();
  return {place.toWorld({area.x, area.y, 0}), place.toWorld({area.x + area.width, area.y + area.height, 0})};
}

}  // namespace

void SignFade::SetSign(const engine::SceneObject& kSign) {
  m_listWidget.clear();
  for (engine::Widget* widget : kSign.allBelow<engine::Widget>()) {
    const engine::Panel* panel = widget->panel();
    if (panel != nullptr && panel->object().isBelow(kSign)) m_listWidget.emplace_back(widget);
  }
}

void SignFade::Process(engine::World& kWorld) {
  const float goal = HidesFace(kWorld) ? 0 : 1;
  if (m_fAlpha == goal) return;
  // At speed 5 a whole fade takes 0.2 seconds.
  m_fAlpha = engine::moveTowards(m_fAlpha, goal, kFadeSpeed * engine::Clock::current().deltaTime());
  for (const auto& widget : m_listWidget) {
    if (engine::Panel* panel = widget ? widget->panel() : nullptr) panel->setAlpha(m_fAlpha);
  }
}

bool SignFade::HidesFace(engine::World& kWorld) const {
  const engine::Camera* camera = engine::Camera::main(kWorld);
  const TargetAttachCamera* follow = TargetAttachCamera::Instance();
  const engine::SceneObject* target = follow ? follow->GetCamTarget() : nullptr;
  if (camera == nullptr || target == nullptr) return false;
  const Vec3 middle = target->position() + kFace * engine::kUp, face = camera->worldToScreen(middle);
  // A point beside the face, along the camera's right; its distance on the screen gives the face's
  // radius in pixels at that depth.
  const Vec3 edge = camera->worldToScreen(middle + camera->object().rotation() * engine::kRight * kFaceRadius);
  return std::ranges::any_of(m_listWidget, [&](const auto& widget) {
    if (!widget) return false;
    const auto corners = CornersOf(*widget);
    const Vec3 low = camera->worldToScreen(corners.first), high = camera->worldToScreen(corners.second);
    // The face's middle clamped into the sign's rectangle is the rectangle's nearest point, at
    // distance 0 if the face lies inside. Min and max are needed because either corner may be the
    // lower one on the screen.
    const engine::Vec2 nearest = glm::clamp(engine::Vec2(face), glm::min(engine::Vec2(low), engine::Vec2(high)),
                                            glm::max(engine::Vec2(low), engine::Vec2(high)));
    return low.z > 0 && glm::distance(nearest, engine::Vec2(face)) < edge.x - face.x;
  });
}

}  // namespace client
