/*
 * Small components that let scene data and events drive a texture offset, an animator, the
 * switching of objects and a frame rate label. Each works on its own, and describe registers the
 * fields and operations of those that have them. References that may be empty are checked at the
 * moment of use, so an unset target or a missing neighbour makes a call do nothing.
 */
#include "foundation/scene/scene_helpers.h"

#include "engine/animation/animator.h"
#include "engine/core/text.h"
#include "engine/graphics/material.h"
#include "engine/render/renderer.h"
#include "engine/scene/description.h"
#include "engine/scene/world.h"
#include "engine/ui/label.h"

namespace client {

void UVOffset::describe(engine::Description& d) {
  d.field("m_fOffsetScale", &UVOffset::m_fOffsetScale).field("m_vOffset", &UVOffset::m_vOffset);
  d.operation("SetOffsetX", &UVOffset::SetOffsetX).operation("SetOffsetY", &UVOffset::SetOffsetY);
}

void UVOffset::onCreate() {
  // The material is fetched once, so one given to the renderer later isn't moved by this
  // component.
  if (auto* renderer = object().get<engine::Renderer>()) m_kMaterial = renderer->material();
}

void UVOffset::onFrame() {
  // Written anew in every frame, so the setters only store numbers. An offset of (0.2, 0) with a
  // scale of 0.5 moves the texture by (0.1, 0).
  if (m_kMaterial) m_kMaterial->setTextureOffset(engine::Material::mainTexture(), m_vOffset * m_fOffsetScale);
}

void AnimatorPlayer::describe(engine::Description& d) {
  d.field("fadeDuration", &AnimatorPlayer::fadeDuration);
  d.operation("CrossFadeInFixedTime", &AnimatorPlayer::CrossFadeInFixedTime);
}

void AnimatorPlayer::CrossFadeInFixedTime(std::string strStateName) {
  // The animator is looked up at each call. The fade's length comes from the scene's data, not
  // from the caller.
  if (auto* animator = object().get<engine::Animator>()) animator->crossFade(strStateName, fadeDuration);
}

void ActiveTrigger::describe(engine::Description& d) {
  d.field("onActive", &ActiveTrigger::onActive).field("onInactive", &ActiveTrigger::onInactive);
}

void ObjectSwitch::describe(engine::Description& d) {
  d.field("targets", &ObjectSwitch::targets);
  d.operation("Show", &ObjectSwitch::Show).operation("Hide", &ObjectSwitch::Hide);
}

void ObjectSwitch::SetActive(bool bActive) {
  for (const auto& target : targets) {
    // Empty entries are passed over, and the rest are still switched.
    if (target) target->setActive(bActive);
  }
}

void DelayedActivator::describe(engine::Description& d) {
  d.field("target", &DelayedActivator::target);
  d.operation("SetActiveDelayed", &DelayedActivator::SetActiveDelayed);
  d.operation("SetActive", &DelayedActivator::SetActive);
}

void DelayedActivator::SetActiveDelayed(float fDelay) {
  // The target is read when the delay is over, not now: what it refers to by then is switched on.
  callLater(fDelay, [this] { SetActive(); });
}

void DelayedActivator::SetActive() {
  if (target) target->setActive(true);
}

void GetFrameRate::onFrame() {
  const float seconds = world().clock().deltaTime();
  auto* label = object().get<engine::Label>();
  // A frame of no length leaves the old text, as 1 / seconds would have no finite value. A frame
  // of 0.02 seconds gives 50.
  if (label && seconds > 0) label->setText("FPS : " + engine::upTo(1 / seconds, 2));
}

}  // namespace client
