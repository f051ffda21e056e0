#include "village/props/mmo_npc_name.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "engine/animation/animator.h"
#include "engine/core/clock.h"
#include "engine/physics/collider.h"
#include "engine/render/camera.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/label.h"
#include "engine/ui/panel.h"
#include "foundation/bundle_asset.h"
#include "tables/string_manager.h"
#include "ui/show_object.h"
#include "village/actors/mmo_prop_button.h"
#include "village/actors/target_attach_camera.h"

namespace client {
namespace {

using engine::Vec3;

constexpr float kFadeSpeed = 5;                     // a second
constexpr float kFace = 0.95f, kFaceRadius = 0.3f;  // of an avatar, above its feet

}  // namespace

void MMONPCName::describe(engine::Description& d) {
  using N = MMONPCName;
  d.field("m_iNameID", &N::m_iNameID).field("m_strIconFXName", &N::m_strIconFXName);
  d.field("m_kPropButton", &N::m_kPropButton).optionalChild("Label", &N::m_labelName);
}

void MMONPCName::SetUIString() {
  if (m_labelName) m_labelName->setText(StringManager::GetString(m_iNameID));
}

bool MMONPCName::OnButtonNPCName() {
  auto* controller = MMOActorController::Instance();
  if (!m_kPropButton || !controller || m_fAlpha < 0.5f) return false;
  controller->TargetPropButton(m_kPropButton.get());
  return true;
}

engine::Routine MMONPCName::ProcessIcon() {
  co_await engine::endOfFrame();
  engine::SceneObject* place = object().find("Sprite_Icon");
  const engine::SceneObject* effect = m_strIconFXName.empty() ? nullptr : LoadTemplate("mmo/camping", m_strIconFXName);
  if (place != nullptr && effect != nullptr) {
    engine::SceneObject* icon = world().clone(*effect, place);
    icon->setLocalPose(effect->localPosition(), engine::kNoRotation, Vec3(1));
    icon->setLayerBelow(place->layer());
    // Taps are taken where it hangs.
    if (auto* area = object().get<engine::SphereCollider>()) area->setCenter(object().toLocal(icon->position()));
  }
  for (engine::Widget* widget : object().allBelow<engine::Widget>()) widgets.emplace_back(widget);
}

void MMONPCName::onLate() {
  const float goal = HidesFace() ? 0 : 1;
  if (m_fAlpha == goal) return;
  m_fAlpha = engine::moveTowards(m_fAlpha, goal, kFadeSpeed * engine::Clock::current().deltaTime());
  for (const auto& widget : widgets) {
    if (engine::Panel* panel = widget ? widget->panel() : nullptr) panel->setAlpha(m_fAlpha);
  }
}

bool MMONPCName::HidesFace() const {
  const engine::Camera* camera = engine::Camera::main(world());
  const TargetAttachCamera* follow = TargetAttachCamera::Instance();
  const engine::SceneObject* target = follow ? follow->GetCamTarget() : nullptr;
  if (camera == nullptr || target == nullptr) return false;
  const Vec3 middle = target->position() + kFace * engine::kUp, face = camera->worldToScreen(middle);
  const Vec3 edge = camera->worldToScreen(middle + camera->object().rotation() * engine::kRight * kFaceRadius);
  return std::ranges::any_of(widgets, [&](const auto& widget) {
    if (!widget) return false;
    const auto corners = widget->worldCorners();
    const Vec3 low = camera->worldToScreen(corners[0]), high = camera->worldToScreen(corners[2]);
    const engine::Vec2 nearest = glm::clamp(engine::Vec2(face), glm::min(engine::Vec2(low), engine::Vec2(high)),
                                            glm::max(engine::Vec2(low), engine::Vec2(high)));
    return low.z > 0 && low.z < face.z && glm::distance(nearest, engine::Vec2(face)) < edge.x - face.x;
  });
}

void MMONPCAnimatorFX::describe(engine::Description& d) { d.field("m_kFXList", &MMONPCAnimatorFX::m_kFXList); }

void MMONPCAnimatorFX::onCreate() {
  auto* animator = object().get<engine::Animator>();
  if (animator == nullptr) return;
  animator->stateEntered.add([fx = engine::Ref<MMONPCAnimatorFX>(this)](const engine::Animator::Notice& notice) {
    if (fx && std::ranges::count(notice.state->behaviours, "MMONPCAnimatorFXControl") > 0) fx->SetActiveFX(true);
  });
}

void MMONPCAnimatorFX::SetActiveFX(bool bActive) {
  for (const auto& effect : m_kFXList) ShowObject(effect, bActive);
}

}  // namespace client
