/*
 * Keeps a villager's name plate: its text, an optional icon effect, its fading and the area that
 * takes taps. Text is set on creation; the icon and the references to the sign follow at the end
 * of the first frame, and from then on each late update fits the tap area to the sign's size. A
 * separate component switches effects on when the animator enters a marked state.
 */
#include "village/props/mmo_npc_name.h"

#include <algorithm>
#include <cmath>

#include "engine/animation/animator.h"
#include "engine/physics/collider.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/label.h"
#include "foundation/bundle_asset.h"
#include "tables/string_manager.h"
#include "ui/show_object.h"
#include "village/actors/mmo_prop_button.h"
#include "village/signs/sign_in_view.h"

namespace client {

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
  // IsThere also makes sure that the button exists, so the controller isn't handed a null pointer.
  if (!controller || !IsThere()) return false;
  controller->TargetPropButton(m_kPropButton.get());
  return true;
}

engine::Routine MMONPCName::ProcessIcon() {
  co_await engine::endOfFrame();
  engine::SceneObject* place = object().find("Sprite_Icon");
  const engine::SceneObject* effect = m_strIconFXName.empty() ? nullptr : LoadTemplate("mmo/camping", m_strIconFXName);
  if (place != nullptr && effect != nullptr) {
    engine::SceneObject* icon = world().clone(*effect, place);
    // The template's position is kept, but its rotation and scale are replaced.
    icon->setLocalPose(effect->localPosition(), engine::kNoRotation, engine::Vec3(1));
    icon->setLayerBelow(place->layer());
    // Taps are taken where it hangs.
    if (auto* area = object().get<engine::SphereCollider>()) area->setCenter(object().toLocal(icon->position()));
  }
  m_kFade.SetSign(object());
  m_kSign = object().getBelow<SignInView>();
  // Remembers the radius before any scaling. Until this line has run, m_kSign was empty or the
  // routine hadn't yielded, so FitTapArea can't apply the initial 0.
  if (const auto* area = object().get<engine::SphereCollider>()) m_fTapRadius = area->radius();
}

void MMONPCName::onLate() {
  m_kFade.Process(world());
  FitTapArea();
}

// Close to the camera the sign is drawn smaller, and what shows beside it has its own taps.
void MMONPCName::FitTapArea() {
  constexpr float kExact = 0.01f;
  auto* area = m_kSign ? object().get<engine::SphereCollider>() : nullptr;
  if (area == nullptr) return;
  // Scales the remembered radius and not the current one, or the area would shrink further each
  // frame. A radius of 0.5 at a share of 0.6 gives 0.3.
  const float radius = m_fTapRadius * m_kSign->GetShare();
  // Differences up to 0.01 are left alone, which spares the collider needless changes.
  if (std::abs(radius - area->radius()) > kExact) area->setRadius(radius);
}

void MMONPCAnimatorFX::describe(engine::Description& d) { d.field("m_kFXList", &MMONPCAnimatorFX::m_kFXList); }

void MMONPCAnimatorFX::onCreate() {
  auto* animator = object().get<engine::Animator>();
  if (animator == nullptr) return;
  // The listener is not removed here, so it holds a Ref and tests it instead of relying on a bare
  // this.
  animator->stateEntered.add([fx = engine::Ref<MMONPCAnimatorFX>(this)](const engine::Animator::Notice& notice) {
    if (fx && std::ranges::count(notice.state->behaviours, "MMONPCAnimatorFXControl") > 0) fx->SetActiveFX(true);
  });
}

void MMONPCAnimatorFX::SetActiveFX(bool bActive) {
  for (const auto& effect : m_kFXList) ShowObject(effect, bActive);
}

}  // namespace client
